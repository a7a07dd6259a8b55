import { Component, input, output } from '@angular/core';
import { plainText } from '#core/format/plain-text';
import { SignupClientData } from '#core/models/account/signup-client-data';
import { AccountList } from '../widgets/account-list.widget';

/** Asks which location of the business the new client signs up with. */
@Component({
  selector: 'app-authentication-related-accounts',
  imports: [AccountList],
  template: `
    <app-account-list
      title="Choose a location"
      lead="Choose a location below:"
      [load]="load"
      (choose)="choose.emit($event.login['ptId']!)"
    />
  `,
})
export class RelatedAccountsComponent {
  readonly relatedAccounts = input.required<NonNullable<SignupClientData['related_accs']>>();
  /** The id of the chosen one. */
  readonly choose = output<string>();

  protected readonly load = async () =>
    this.relatedAccounts()
      .map(({ pt_id: ptId, pt_name }) => ({ name: plainText(pt_name), login: { ptId } }))
      .toSorted((a, b) => a.name.localeCompare(b.name, undefined, { sensitivity: 'accent' }));
}
