import { Component, computed, input, signal } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { InvoicePreview } from '../data/invoice-bodies';

/** An unsaved invoice, laid out from the parts that the server composed. */
@Component({
  selector: 'app-preview-invoice-modal',
  imports: [Card, Frame, PlainPipe, RichHtml],
  templateUrl: './preview-invoice.dialog.html',
  styleUrl: './preview-invoice.dialog.scss',
})
export class PreviewInvoiceModalComponent {
  readonly data = input.required<InvoicePreview>();
  readonly client = input<Client>();

  protected readonly isLogoBroken = signal(false);
  protected readonly address = computed(() => {
    const { address, city, state, zip } = this.data().address ?? {};
    return [address ?? '', ...[city, state, zip].filter(Boolean)].join(', ');
  });
}
