/*
 * Builds a list of possible badges from the client and three switches of the host, then draws
 * those whose condition holds. The hint of a badge serves both as its label for screen readers and
 * as the text shown on a tap.
 */
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Client } from '#core/models/clients/client';
import { Hint } from '#core/ui/display/hint.directive';

/** The small icons in a client's row, which explain themselves on a tap. */
@Component({
  selector: 'app-client-badges',
  imports: [Hint, IonIcon],
  template: `
    @for (badge of badges(); track badge.icon) {
      <span role="img" [attr.aria-label]="badge.hint" [appHint]="badge.hint" [hintLifetime]="badge.lifetime ?? 3000">
        <ion-icon [name]="badge.icon" [color]="badge.color" aria-hidden="true" />
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      margin-block: calc(-1 * var(--space-1));
    }

    /* Beside a row they have no room of their own around them, as a button has. */
    :host([end]) {
      margin-inline-end: var(--space-2);
    }

    span {
      display: grid;
      place-items: center;
      width: var(--space-6);
      height: var(--touch);
      color: var(--ink-soft);
      font-size: 20px;
    }
  `,
})
export class ClientBadges {
  readonly client = input.required<Client>();
  /**
   * These three switches are off by default, so a host that sets none of them gets no badges.
   */
  readonly hasPayment = input(false);
  readonly hasNotes = input(false);
  readonly hasVaccine = input(false);

  protected readonly badges = computed(() => {
    const { emergency_contact: contact, force_clientpay_type, important_notes, vaccine_verified } = this.client();
    const notes = [
      important_notes && `Important Notes: ${important_notes}`,
      contact && `Emergency Contact: ${contact}`,
    ];
    // Empty parts are dropped before joining. With the note "Asthma" and no contact the hint is
    // "Important Notes: Asthma"; with neither it is empty, and the badge stays away.
    const hint = notes.filter(Boolean).join(' \n');
    // The two vaccine entries exclude each other, so `hasVaccine` gives exactly one of them.
    return [
      { when: this.hasPayment() && force_clientpay_type, icon: 'card-outline', hint: 'Payment method enabled' },
      { when: this.hasNotes() && hint, icon: 'information-circle-outline', hint, lifetime: 5000 },
      {
        when: this.hasVaccine() && vaccine_verified,
        icon: 'shield-checkmark-outline',
        hint: 'Vaccine Verified',
        color: 'success',
      },
      { when: this.hasVaccine() && !vaccine_verified, icon: 'shield-outline', hint: 'Not Vaccine Verified' },
    ].filter(({ when }) => when);
  });
}
