import { Component, computed, inject, input, model, OnInit, signal } from '@angular/core';
import { Terms, TermsService } from '../../data/terms.service';
import { AppConstants } from '../../base/app-constants';
import { DialogService } from '../../feedback/dialog.service';
import { injectRun } from '../../feedback/run';
import { TermsPlace } from '../../models/services/terms-place';
import { ReloadFailed } from '../lists/reload-failed';
import { TcModalComponent } from './tc-modal';

/**
 * Asks for the business's terms and conditions to be accepted, where the business wants that; elsewhere it shows nothing
 * and accepts them itself. The page keeps the answer, false at first: `<app-tc-control [place]="…" [(model)]="…" />`.
 */
@Component({
  selector: 'app-tc-control',
  imports: [ReloadFailed],
  template: `
    @if (failure(); as failure) {
      <app-reload-failed [text]="'Terms & Conditions: ' + failure" (again)="load()" />
    } @else if (message() !== undefined) {
      <label>
        <input
          #box
          type="checkbox"
          aria-label="I accept the Terms & Conditions"
          [checked]="model()"
          (change)="model.set(box.checked)"
        />
        I accept the
      </label>
      <button type="button" (click)="read()">Terms & Conditions</button>
      <i class="required" aria-hidden="true">&nbsp;*</i>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      padding: var(--space-3) 0 var(--space-3) 34px;
    }

    :host(:empty) {
      display: none;
    }

    :host(:has(app-reload-failed)) {
      padding: 0;
    }

    input {
      position: absolute;
      /* In the middle of the first line, at any text size. */
      top: calc(var(--space-3) + 0.7em);
      left: 0;
      margin-block: 0;
      translate: 0 -50%;
    }

    /* One sentence that may wrap. Its parts have full touch-target height without raising the line height. */
    label,
    button {
      padding: var(--space-3) 0;
    }

    button {
      margin: calc(-1 * var(--space-3)) 0;
      color: var(--link-ink);
      font: inherit;
      text-decoration: underline;
      background: none;
    }
  `,
})
export class TcControlComponent implements OnInit {
  readonly model = model(false);
  readonly place = input<TermsPlace>(TermsPlace.CLIENT_SIGNUP);
  /** The business to sign up with. Without one, it is that of the signed-in user. */
  readonly ptId = input('');

  protected readonly message = signal<string | undefined>(undefined);
  protected readonly failure = signal('');
  readonly isShown = computed(() => !!this.failure() || this.message() !== undefined);
  /** The terms show, or none are asked for. Nothing that needs them can start before. */
  readonly isReady = computed(() => this.message() !== undefined || this.model());
  private readonly terms = inject(TermsService);
  private readonly dialogs = inject(DialogService);
  private readonly run = injectRun();

  ngOnInit(): void {
    void this.load();
  }

  /** Terms that failed to load stay unaccepted. */
  protected async load(): Promise<void> {
    this.failure.set('');
    const outcome = await this.run.outcome({
      send: () => this.terms.getTerms(this.ptId()),
      busy: null,
      done: null,
      refused: null,
      lost: null,
      then: (terms) => this.take(terms),
    });
    if ('error' in outcome) this.failure.set(outcome.error || AppConstants.CLIENT_ERROR_MESSAGE);
  }

  private take({ terms_conditions_message, terms_conditions_options }: Terms): void {
    if (terms_conditions_options?.includes(this.place())) this.message.set(terms_conditions_message ?? '');
    else this.model.set(true);
  }

  protected read(): void {
    void this.dialogs.open(TcModalComponent, { message: this.message() });
  }
}
