import { Directive, input, linkedSignal, output, signal } from '@angular/core';

/** An image that falls back to `default` when it fails to load. */
@Directive({
  selector: 'img[default]',
  host: {
    '[src]': 'shown()',
    '[class.image-loaded]': 'isLoaded()',
    '(load)': 'isLoaded.set(true)',
    '(error)': 'fall()',
  },
})
export class FallbackImageDirective {
  readonly src = input<string | null>();
  readonly default = input.required<string>();
  readonly triggerError = output<true>();

  protected readonly shown = linkedSignal(() => this.src() || this.default());
  protected readonly isLoaded = signal(false);

  protected fall(): void {
    this.isLoaded.set(false);
    // The default image may be missing too: try it only once.
    if (this.shown() === this.default()) return;
    this.shown.set(this.default());
    this.triggerError.emit(true);
  }
}
