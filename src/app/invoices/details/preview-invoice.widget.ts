/*
 * Draws the document that the server made for an invoice and, for a trainer, two badges above it.
 * The text of the first badge comes from the document's status, but its tone and the second badge
 * come from `invoice`. The caller therefore has to pass an invoice that is in step with the
 * document, as `shown` does in the details dialog.
 */
import { Component, input } from '@angular/core';
import { Invoice, InvoiceHistoryView } from '#core/models/payments/invoice';
import { Badge } from '#core/ui/display/badge';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Card } from '#core/ui/layout/card';
import { paymentTone } from '../data/invoice-rules';

/** The server's document of a saved invoice; for a trainer, under its states of payment and e-mail. */
@Component({
  selector: 'app-preview-invoice',
  imports: [Badge, Card, RichHtml],
  template: `
    <app-card isPadded>
      @if (!isClientApp()) {
        <div class="inline">
          @if (STATES[data().status ?? '']; as state) {
            <app-badge [tone]="paymentTone(invoice())">{{ state }}</app-badge>
          }
          @if (invoice().email_status; as state) {
            <app-badge [tone]="invoice().is_sent_mail ? 'success' : 'neutral'">{{ state }}</app-badge>
          }
        </div>
      }
      <article [appRichHtml]="data().view"></article>
    </app-card>
  `,
  styles: `
    .inline {
      margin-bottom: var(--space-3);
    }

    article {
      overflow-x: auto;
      font-size: var(--text-s);
      line-height: 1.5;
      overflow-wrap: break-word;
    }
  `,
})
export class PreviewInvoiceComponent {
  /**
   * `view` is the document itself, rendered through `appRichHtml`. A status without an entry in
   * `STATES` gives no payment badge.
   */
  readonly data = input.required<InvoiceHistoryView>();
  readonly invoice = input.required<Invoice>();
  readonly isClientApp = input(false);

  /**
   * A template reaches only members of its class, so the imported values are repeated as fields.
   */
  protected readonly STATES = Invoice.EMAIL_STATES;
  protected readonly paymentTone = paymentTone;
}
