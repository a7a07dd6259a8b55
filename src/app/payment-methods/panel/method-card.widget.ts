/*
 * Draws one stored payment method as a bank card, from a single StoredMethod input. The header
 * shows the image, the provider and the kind's title where the method has them, followed by
 * whatever content the parent projects. The number and the labelled facts come below. A method of
 * any kind but a credit card gets the `bank` class on the host, which changes the background. The
 * widget has no outputs, so actions belong to the projected buttons and their owner.
 */
import { Component, computed, input } from '@angular/core';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { factsWithValue } from '#core/ui/display/facts';
import { FallbackImageDirective } from '#core/ui/display/fallback-image.directive';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { StoredMethod } from './panel-view';

/** A card or bank account, drawn as a card. Its content is the icon buttons in the corner. */
@Component({
  selector: 'app-method-card',
  imports: [FallbackImageDirective, ServerPipe],
  template: `
    @let shown = method();
    <header>
      @if (shown.image) {
        <img alt="" height="28" [src]="shown.image" [default]="Gateway.DEFAULT_CARD_ICON" />
      }
      @if (shown.provider) {
        <b class="provider">{{ shown.provider }}</b>
      }
      <span>{{ shown.hasTitle ? Gateway.CARD_TYPES[shown.kind] : '' }}</span>
      <ng-content />
    </header>
    <p>{{ shown.number }}</p>
    <dl>
      @for (fact of facts(); track fact.label) {
        <div>
          <dt>{{ fact.label }}</dt>
          <dd [innerHTML]="fact.text | server"></dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      --ink-soft: #fff;

      display: grid;
      align-content: space-between;
      box-sizing: border-box;
      min-height: 190px;
      margin: var(--space-4) var(--gutter);
      padding: var(--space-2) var(--space-2) var(--space-4) var(--space-5);
      border-radius: var(--round);
      background: linear-gradient(135deg, #1d2b45, #3c5680);
      box-shadow: var(--shadow);
      color: #fff;
    }

    :host(.bank) {
      background: linear-gradient(135deg, #12403c, #26716a);
    }

    header {
      display: flex;
      align-items: center;
      min-height: var(--touch);

      span {
        flex: 1;
      }
    }

    img,
    .provider {
      margin-right: var(--space-3);
      border-radius: 4px;
      background: #fff;
    }

    .provider {
      font-size: min(1em, 20px);
      padding: 2px var(--space-2);
      color: #1d2b45;
    }

    p {
      margin: 0;
      /* A card's number stays on one line. */
      font-size: min(var(--text-xl), 6.5cqw);
      letter-spacing: 0.08em;
      overflow-wrap: anywhere;
    }

    dl {
      display: flex;
      justify-content: space-between;
      gap: var(--space-4);
      margin: 0 var(--space-4) 0 0;
    }

    dt {
      font-size: var(--text-s);
      opacity: 0.8;
      white-space: nowrap;
    }

    dd {
      margin: 0;
      font-weight: 600;
    }
  `,
  host: { '[class.bank]': 'method().kind !== Gateway.CREDIT_CARD' },
})
export class MethodCard {
  /**
   * Required, because the template, the host class and `facts` read it without a check for
   * undefined.
   */
  readonly method = input.required<StoredMethod>();

  /**
   * Templates and host bindings can reach only members of the class, so the imported constants are
   * exposed here.
   */
  protected readonly Gateway = PaymentGateway;
  /**
   * The template reads `text` from each fact, while the views supply `value`, so facts have to
   * pass through this step. The loop tracks them by label, which means labels should differ within
   * one method.
   */
  protected readonly facts = computed(() => factsWithValue(this.method().facts));
}
