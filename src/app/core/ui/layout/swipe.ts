import { afterNextRender, ElementRef, inject } from '@angular/core';

/** A shorter movement counts as a tap. */
const SLACK = 8;
/** Thresholds for changing the page: a fraction of the width, or pixels per millisecond. */
const [FAR, FAST] = [0.35, 0.4];

interface Drag {
  readonly x: number;
  readonly y: number;
  readonly time: number;
  /** The track's offset at touch start, possibly mid-animation. */
  readonly left: number;
  readonly isHeld: boolean;
}

interface Swipe {
  readonly track: () => HTMLElement;
  /** The track's resting position. */
  readonly rest: () => string;
  /** A drag is in progress, which may reveal the neighbouring slides. */
  readonly touched?: () => void;
  readonly isOn?: () => boolean;
  readonly turn: (steps: 1 | -1) => void;
}

/**
 * Lets the user drag a track sideways. It is moved directly, not through a binding, which would run change
 * detection on every touch move. Its content needs `touch-action: pan-y`.
 */
export function injectSwipe({ track, rest, touched, isOn, turn }: Swipe): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let drag: Drag | undefined;

  function touch({ isPrimary, pointerType, clientX: x, clientY: y, timeStamp: time }: PointerEvent): void {
    if (!isPrimary || pointerType === 'mouse' || isOn?.() === false) return;
    const left = track().getBoundingClientRect().left - host.getBoundingClientRect().left;
    drag = { x, y, time, left, isHeld: false };
    touched?.();
  }

  function follow({ clientX, clientY, pointerId }: PointerEvent): void {
    if (!drag) return;
    const way = clientX - drag.x;
    if (!drag.isHeld) {
      if (Math.abs(way) < Math.max(SLACK, Math.abs(clientY - drag.y))) return;
      drag = { ...drag, isHeld: true };
      host.setPointerCapture(pointerId);
      track().classList.add('held');
    }
    track().style.translate = `${drag.left + way}px`;
  }

  function release({ type, clientX, timeStamp }: PointerEvent): void {
    const held = drag?.isHeld ? drag : undefined;
    drag = undefined;
    if (!held) return;
    track().classList.remove('held');
    const way = clientX - held.x;
    const isFar = Math.abs(way) > FAR * host.clientWidth || Math.abs(way) > FAST * (timeStamp - held.time);
    if (isFar && type === 'pointerup') turn(way < 0 ? 1 : -1);
    else track().style.translate = rest();
  }

  afterNextRender(() => {
    host.addEventListener('pointerdown', touch);
    host.addEventListener('pointermove', follow);
    host.addEventListener('pointerup', release);
    host.addEventListener('pointercancel', release);
  });
}
