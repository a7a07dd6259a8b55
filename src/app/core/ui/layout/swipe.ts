import { afterNextRender, ElementRef, inject } from '@angular/core';

/** A finger that moves less is about to tap. */
const SLACK = 8;
/** What turns the page: a part of the width, or pixels in a millisecond. */
const [FAR, FAST] = [0.35, 0.4];

interface Drag {
  readonly x: number;
  readonly y: number;
  readonly time: number;
  /** Where the track was when it was touched, perhaps on its way. */
  readonly left: number;
  readonly isHeld: boolean;
}

interface Swipe {
  readonly track: () => HTMLElement;
  /** Where the track belongs when nobody holds it. */
  readonly rest: () => string;
  /** A finger is on it, and may draw the neighbours in. */
  readonly touched: () => void;
  readonly turn: (steps: 1 | -1) => void;
}

/**
 * Lets a finger draw a track inside this element sideways. It is moved here and not by the template, which would draw
 * the screen anew for each step of the finger. What it holds needs `touch-action: pan-y`.
 */
export function injectSwipe({ track, rest, touched, turn }: Swipe): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let drag: Drag | undefined;

  function touch({ isPrimary, pointerType, clientX: x, clientY: y, timeStamp: time }: PointerEvent): void {
    if (!isPrimary || pointerType === 'mouse') return;
    const left = track().getBoundingClientRect().left - host.getBoundingClientRect().left;
    drag = { x, y, time, left, isHeld: false };
    touched();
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
