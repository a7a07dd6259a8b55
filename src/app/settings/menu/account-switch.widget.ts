import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { isSameId } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { ToastService } from '#core/feedback/toast.service';
import { StateService } from '#core/state/state.service';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { OtherAccount } from '#session/data/account.service';
import { injectSwitch } from '#sign-in/data/switch-account';

/** A client's name as a list of the accounts that share its e-mail address. Choosing another signs in to it. */
@Component({
  selector: 'app-account-switch',
  imports: [Choice, Field, IonIcon],
  template: `
    <ion-icon name="swap-horizontal-outline" aria-hidden="true" />
    <app-field label="Switch account" isLabelHidden>
      <app-choice [options]="options()" [chosen]="selected()" (chosenChange)="onFamilyAccountChange($event)" />
    </app-field>
  `,
  styles: `
    :host {
      --inset: var(--space-2);
      display: flex;
      align-items: center;
      max-width: 100%;
    }
  `,
})
export class AccountSwitch {
  readonly accounts = input.required<readonly OtherAccount[]>();

  private readonly alert = inject(AlertService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly switchTo = injectSwitch();

  private readonly ownId = computed(() => String(this.state.globalState.user.id));
  protected readonly selected = linkedSignal(this.ownId);
  protected readonly options = computed(() =>
    this.accounts().map(({ user_id, user_name }) => ({ id: String(user_id), name: user_name })),
  );

  protected async onFamilyAccountChange(id: string): Promise<void> {
    const account = this.accounts().find(({ user_id }) => isSameId(user_id, id));
    if (!account || id === this.ownId()) return;
    this.selected.set(id);
    const consent = await this.ask(account);
    if (consent) await this.handleSwitchAccount(account, consent.password);
    else this.selected.set(this.ownId());
  }

  private async ask({ user_name, login_as }: OtherAccount): Promise<{ password?: string } | undefined> {
    const message = html`Switch to <strong>${user_name}</strong>?`;
    if (login_as === 'client') return (await this.alert.confirm({ message })) ? {} : undefined;
    const password = await this.alert.input(
      { header: 'Switch account confirmation', message, no: 'No', yes: 'Yes', style: 'left-content' },
      { type: 'password', placeholder: 'Password' },
    );
    if (password === '') this.toast.danger('Please enter the password!');
    return password ? { password } : undefined;
  }

  private async handleSwitchAccount({ user_id, login_as }: OtherAccount, password?: string): Promise<void> {
    const { email } = this.state.globalState.user;
    await this.switchTo({ id: user_id, login_as, remember_me: 1, email, password }, { isBackToMenu: false });
  }
}
