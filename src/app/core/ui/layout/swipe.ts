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
  readonly isDragged: boolean;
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
    drag = { x, y, time, left, isDragged: false };
    touched?.();
  }

  function follow({ clientX, clientY, pointerId }: PointerEvent): void {
    if (!drag) return;
    const distance = clientX - drag.x;
    if (!drag.isDragged) {
      if (Math.abs(distance) < Math.max(SLACK, Math.abs(clientY - drag.y))) return;
      drag = { ...drag, isDragged: true };
      host.setPointerCapture(pointerId);
      track().classList.add('dragged');
    }
    track().style.translate = `${drag.left + distance}px`;
  }

  function release({ type, clientX, timeStamp }: PointerEvent): void {
    const last = drag;
    drag = undefined;
    if (!last?.isDragged) return;
    track().classList.remove('dragged');
    const distance = clientX - last.x;
    const isFar = Math.abs(distance) > FAR * host.clientWidth || Math.abs(distance) > FAST * (timeStamp - last.time);
    if (isFar && type === 'pointerup') turn(distance < 0 ? 1 : -1);
    else track().style.translate = rest();
  }

  afterNextRender(() => {
    host.addEventListener('pointerdown', touch);
    host.addEventListener('pointermove', follow);
    host.addEventListener('pointerup', release);
    host.addEventListener('pointercancel', release);
  });
}
