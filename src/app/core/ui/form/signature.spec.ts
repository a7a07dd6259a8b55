/*
 * Runs the signature control with the real `signature_pad` on a stubbed canvas, and follows its
 * value through strokes, clearing and early removal.
 */
import { TestBed } from '@angular/core/testing';
import { Signature } from './signature';

/** jsdom has no canvas: this one takes every stroke, and counts the pictures that are made of it. */
function stubCanvas(): void {
  // Any property read gives a function that does nothing. The `set` trap has to return true,
  // because a refused assignment throws in strict mode.
  const paint = new Proxy({}, { get: () => () => undefined, set: () => true });
  let pictures = 0;
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(paint as CanvasRenderingContext2D);
  // Numbered, so that a test can tell which stroke a value came from. The count starts again with
  // each call of `stubCanvas`.
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockImplementation(() => `data:image/png,${++pictures}`);
}

async function open(value = '') {
  stubCanvas();
  const control = TestBed.createComponent(Signature);
  control.componentRef.setInput('value', value);
  await control.whenStable();
  const screen = control.nativeElement as HTMLElement;
  const canvas = screen.querySelector('canvas')!;
  const sign = async () => {
    // `buttons` is 1 while the pen is down and 0 when it is lifted.
    const pen = (type: string, buttons: number) =>
      canvas.dispatchEvent(new PointerEvent(type, { bubbles: true, buttons }));
    pen('pointerdown', 1);
    pen('pointermove', 1);
    pen('pointerup', 0);
    await control.whenStable();
  };
  const clear = async () => {
    screen.querySelector('button')!.click();
    await control.whenStable();
  };
  // `signature_pad` sets this when it has loaded.
  await expect.poll(() => canvas.style.touchAction).toBe('none');
  return { sign, clear, held: () => screen.querySelector('img')?.src, value: control.componentInstance.value };
}

test('a signature is a picture from its first stroke on, until it is cleared', async () => {
  const { sign, clear, held, value } = await open();
  expect(value()).toBe('');
  await sign();
  // No image is laid over the pad, because the value equals what was just drawn on it.
  expect([value(), held()]).toEqual(['data:image/png,1', undefined]);
  await sign();
  expect(value()).toBe('data:image/png,2');
  await clear();
  expect(value()).toBe('');
});

test('an existing signature is shown as it is, and can be cleared and replaced', async () => {
  const { sign, clear, held, value } = await open('data:image/png,before');
  expect(held()).toBe('data:image/png,before');
  await clear();
  expect([value(), held()]).toEqual(['', undefined]);
  await sign();
  // Still picture 1: neither showing the old signature nor clearing it makes a picture.
  expect(value()).toBe('data:image/png,1');
});

test('the pad does nothing when the page is left before it has loaded', async () => {
  stubCanvas();
  const control = TestBed.createComponent(Signature);
  const canvas = (control.nativeElement as HTMLElement).querySelector('canvas')!;
  // Renders once, which starts the import of the pad. The control is destroyed before that import
  // can finish.
  TestBed.tick();
  control.destroy();
  await import('signature_pad');
  // Lets the control's own code after its import run before the check.
  await new Promise((resolve) => setTimeout(resolve));
  expect(canvas.style.touchAction).toBe('');
});
