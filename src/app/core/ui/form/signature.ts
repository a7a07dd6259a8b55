import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import type SignaturePad from 'signature_pad';

/** A signature pad. Its value is an image as a data URL; empty while nothing is drawn. */
@Component({
  selector: 'app-signature',
  template: `
    <div [class.sample]="isSample()">
      <canvas #canvas role="img" aria-label="Sign here"></canvas>
      @if (hasSignature()) {
        <img [src]="value()" alt="Signature" />
      }
    </div>
    @if (!isSample()) {
      <button type="button" class="btn-clear-signature" [disabled]="!value()" (click)="value.set('')">Clear</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: end;
    }

    div {
      position: relative;
      width: 100%;
      height: 300px;
      overflow: hidden;
      background: #fff;
      border: 1px solid var(--line);
      border-radius: var(--round-s);
    }

    .sample {
      height: 200px;
    }

    canvas,
    img {
      position: absolute;
      width: 100%;
      height: 100%;
      object-fit: contain;
      background: #fff;
    }

    button {
      min-height: var(--touch);
      padding: 0 var(--space-2);
      color: var(--brand-ink);
      font: inherit;
      font-weight: 600;
      background: none;
    }

    button:disabled {
      color: var(--ink-soft);
    }
  `,
})
export class Signature {
  readonly value = model('');
  /** Only shows what a form will look like: lower, and without its button. */
  readonly isSample = input(false, { transform: booleanAttribute });

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly pad = signal<SignaturePad | undefined>(undefined);
  private readonly drawn = signal('');
  /** An existing signature is shown as an image over the pad. */
  protected readonly hasSignature = computed(() => !!this.value() && this.value() !== this.drawn());

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(async () => {
      const { default: Pad } = await import('signature_pad');
      if (destroyed.destroyed) return;
      const canvas = this.canvas().nativeElement;
      const pad = new Pad(canvas, { backgroundColor: '#fff' });
      pad.addEventListener('endStroke', () => {
        this.drawn.set(pad.toDataURL());
        this.value.set(this.drawn());
      });
      // A modal gets its size after creation, and a phone may rotate: keep the strokes on resize.
      const watch = new ResizeObserver(() => fit(canvas, pad));
      watch.observe(canvas);
      destroyed.onDestroy(() => watch.disconnect());
      this.pad.set(pad);
    });
    effect(() => {
      if (this.value()) return;
      this.pad()?.clear();
      this.drawn.set('');
    });
  }
}

function fit(canvas: HTMLCanvasElement, pad: SignaturePad): void {
  canvas.width = canvas.clientWidth * devicePixelRatio;
  canvas.height = canvas.clientHeight * devicePixelRatio;
  canvas.getContext('2d')?.scale(devicePixelRatio, devicePixelRatio);
  pad.redraw();
}
