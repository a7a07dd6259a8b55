/*
 * Shows the GoCardless card with a choice of when failed payments are retried. A choice is held
 * locally until Save emits it within a copy of the record. Disconnecting has an output of its own
 * without a record, since the parent builds the changed record itself.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { html } from '#core/format/markup';
import { ToastService } from '#core/feedback/toast.service';
import { GocardlessSetting } from '#core/models/payments/payment-integration-settings';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { GatewayCard } from './gateway-card.widget';
import { askDisconnect, GOCARDLESS } from './providers';

/**
 * The ids are texts, the days from '1' to '7' as well as 'never', so they can share one list and
 * one field.
 */
const RETRY_FAILED_PAYMENT_TYPES = [
  { id: '1', name: '1 day' },
  ...['2', '3', '4', '5', '6', '7'].map((id) => ({ id, name: `${id} days` })),
  { id: 'never', name: 'Never, do not auto-retry' },
];

@Component({
  selector: 'app-payment-gateway-gocardless-setting',
  imports: [Choice, Field, GatewayCard, IonButton],
  template: `
    @let isConnected = gateway().is_connected;
    <app-gateway-card
      connectLabel="Connect with GocardGocardless"
      [provider]="provider"
      [disabled]="disabled()"
      [isConnected]="isConnected"
      [status]="isConnected ? gateway().gc_inform_email : ''"
      [question]="question"
      (connect)="toast.info('GoCardless not connected')"
      (disconnect)="gatewayDisconect.emit()"
    >
      <app-field label="For failed payments, auto-retry after">
        <app-choice
          id="retry-failed-payment-days"
          [options]="retryTypes"
          [chosen]="days()"
          (chosenChange)="chosen.set($event)"
        />
      </app-field>
      <ion-button
        expand="block"
        [disabled]="!isConnected || !days()"
        (click)="gatewayChange.emit({ ...gateway(), auto_retry_failed_payment_days: days() })"
        >Save</ion-button
      >
    </app-gateway-card>
  `,
})
export class GocardlessCard {
  readonly gateway = input.required<GocardlessSetting>();
  readonly disabled = input(false);
  readonly gatewayChange = output<GocardlessSetting>();
  readonly gatewayDisconect = output();

  protected readonly toast = inject(ToastService);
  protected readonly provider = GOCARDLESS;
  protected readonly retryTypes = RETRY_FAILED_PAYMENT_TYPES;
  /**
   * The spread comes first so that the two fields after it win over what `askDisconnect` returns.
   */
  protected readonly question = {
    ...askDisconnect('Gocardless', html`<br />`),
    header: 'Disable GoCardless',
    isLocked: true,
  };
  /** Kept apart from the record: its value arrives late, and must not overwrite a choice. */
  protected readonly chosen = signal<string | undefined>(undefined);
  /**
   * A choice wins over the record, and '' means that neither is there, which keeps Save disabled.
   * With '3' stored and nothing chosen this gives '3'; after picking 'never' it stays 'never' even
   * if a record with '3' arrives later.
   */
  protected readonly days = computed(() => this.chosen() ?? this.gateway().auto_retry_failed_payment_days ?? '');
}
