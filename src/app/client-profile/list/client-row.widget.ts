import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { nameOf } from '#clients/data/client-name';
import { ClientBadges } from '#clients/widgets/client-badges.widget';
import { Client } from '#core/models/clients/client';
import { toBoolean } from '#core/models/value-parsers';
import { ListRow, personOf } from '#core/ui/display/list-row';

/** A client in the list, with the members of their family under them while that is unfolded. */
@Component({
  selector: 'app-client-row',
  imports: [ClientBadges, IonButton, IonIcon, ListRow],
  host: { '[class.unfolded]': 'members()' },
  template: `
    <app-list-row [title]="nameOf(client())" [person]="personOf(client())" isButton (open)="open.emit(client())">
      <app-client-badges ngProjectAs="app-badge" [client]="client()" [hasPayment]="true" [hasVaccine]="hasVaccine()" />
    </app-list-row>
    @if (toBoolean(client().has_sub_family_accounts)) {
      <ion-button size="small" [fill]="members() ? 'solid' : 'outline'" (click)="fold.emit()">
        Family
        <ion-icon slot="end" [name]="members() ? 'chevron-up-outline' : 'chevron-down-outline'" aria-hidden="true" />
      </ion-button>
    }
    @for (member of members(); track member.id) {
      <app-list-row
        class="member"
        [title]="nameOf(member)"
        [person]="personOf(member)"
        isButton
        (open)="open.emit(member)"
      >
        <app-client-badges ngProjectAs="app-badge" [client]="member" [hasVaccine]="hasVaccine()" />
      </app-list-row>
    }
  `,
  styles: `
    :host {
      display: block;
    }

    :host(.unfolded) {
      background: var(--info-background);
    }

    /* Under the name. */
    ion-button {
      margin: calc(-1 * var(--space-2)) 0 var(--space-2) 64px;
    }

    .member {
      padding-inline-start: var(--space-5);
    }
  `,
})
export class ClientRow {
  readonly client = input.required<Client>();
  /** Nothing while the family is folded. */
  readonly members = input<readonly Client[]>();
  readonly hasVaccine = input(false);
  readonly open = output<Client>();
  readonly fold = output();

  protected readonly toBoolean = toBoolean;
  protected readonly nameOf = nameOf;
  protected readonly personOf = personOf;
}
