/*
 * Shows the notes that go with a direct-debit account: contact hint, scheme logo, guarantee link,
 * statement name, creditor id and privacy notice. Everything comes from the one settings record,
 * and each note appears only when its own field or scheme flag asks for it.
 */
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { GocardlessSettings } from '#core/models/payments/gateway-records';
import { toBoolean } from '#core/models/value-parsers';
import { Environment } from '#core/base/environment';
import { Hint } from '#core/ui/display/hint.directive';
import { schemeOf } from './account-entry';

/** What the direct-debit schemes want shown under an account. */
@Component({
  selector: 'app-gocardless-notes',
  imports: [Hint, IonIcon],
  template: `
    @let record = settings();
    @if (record.status) {
      <p class="note inline">
        <b>Contact info</b>
        @if (record.tooltip_pt_info; as contact) {
          <button class="icon-button" aria-label="Show contact info" [appHint]="contact">
            <ion-icon name="information-circle-outline" aria-hidden="true" />
          </button>
        }
      </p>
    }
    @if (record.direct_debit_logo; as address) {
      <p class="note"><img #logo alt="Direct Debit" height="32" [src]="address" (error)="logo.hidden = true" /></p>
    }
    @if (scheme().isUk) {
      <p class="note">
        <a [attr.href]="record.guarantee_url || null">{{ guaranteeLabel() }}</a>
      </p>
    }
    @if (!scheme().isEuro && record.gc_name) {
      <p class="note">
        The name on your bank statement will be <b>"{{ record.gc_name }}".</b>
      </p>
    }
    @if (scheme().isBecs && record.gc_cr_id && record.direct_debit_gc_id_label) {
      <p class="note">
        {{ record.direct_debit_gc_id_label }}: <b>{{ record.gc_cr_id }}.</b>
      </p>
    }
    @if (hasPrivacyNotice()) {
      <p class="note">Payments by GoCardless. Read the <a [href]="PRIVACY_URL">GoCardless privacy notice.</a></p>
    }
  `,
})
export class GocardlessNotes {
  /**
   * A logo that fails to load hides itself, and an empty guarantee address leaves the link without
   * an `href`. The statement name is left out for euro schemes, and the BECS line needs both the
   * creditor id and its label.
   */
  readonly settings = input.required<GocardlessSettings>();
  readonly guaranteeLabel = input('The direct debit guarantee');

  protected readonly PRIVACY_URL = Environment.GOCARDLESS_PRIVACY_URL;
  protected readonly scheme = computed(() => schemeOf(this.settings()));
  /**
   * Parsed by `toBoolean` instead of tested for truthiness, so the parser decides how the record's
   * value is read.
   */
  protected readonly hasPrivacyNotice = computed(() => toBoolean(this.settings().show_privacy_notice));
}
