import { Component, computed, inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isSet } from '#core/format/checks';
import { ApiActionResult, ApiReply } from '#core/models/api-reply';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { UserService } from '#session/data/user.service';
import { Password } from '#sign-in/widgets/password.widget';
import { CancelAccountReason as Reasons } from '../data/cancel-account-reason';

const REASONS = [
  { value: Reasons.BUSINESS_CLOSED, label: 'My business has closed down' },
  { value: Reasons.TO_ANOTHER_PROVIDER, label: "I'm moving to another provider" },
  { value: Reasons.NOT_USING_ENOUGH, label: "I haven't been using it enough" },
  { value: Reasons.NEED_SPECIFIC_FEATURES, label: 'Looking for specific features that suit my business' },
  { value: Reasons.HARD_TO_IMPLEMENT, label: "It's been too hard to implement into my business" },
  { value: Reasons.TOO_EXPENSIVE, label: 'Too expensive for the size of my business' },
  { value: Reasons.OTHER, label: 'Other' },
];

/** The owner closes the business's account; a client turns off their own login. */
@Component({
  selector: 'app-delete-account',
  imports: [Card, Field, Frame, Password, PlainPipe, Switch, TextAreaContentHeightDirective, TextDirective],
  template: `
    <app-frame
      title="Delete Account"
      action="Delete Account"
      isDanger
      [isOff]="!isReady()"
      (confirm)="onDeleteAccount()"
    >
      <app-card isPadded>
        <div>You are about to delete the account for email:</div>
        <h2>{{ user.email }}</h2>
        @if (isClientApp) {
          <div>
            When you remove your account, the email address cannot be used again within {{ user.first | plain }}'s
            account services.
          </div>
        } @else {
          <div>If you have an active subscription, this will be cancelled.</div>
        }
      </app-card>
      @if (!isClientApp) {
        <app-card heading="Tell us why you're closing your account:">
          @for (each of reasons; track each.value) {
            <label class="reason">
              <input
                type="radio"
                name="reason"
                [checked]="each.value === form.reason"
                (change)="form.reason = each.value"
              />{{ each.label }}
            </label>
          }
          @if (isOther()) {
            <app-field label="Others reason" isLabelHidden>
              <textarea
                appTextAreaContentHeight
                rows="5"
                maxlength="500"
                placeholder="Others reason"
                [(text)]="form.cancel_other_reason"
              ></textarea>
            </app-field>
          }
        </app-card>
      }
      <app-card>
        <app-password label="Password" [(value)]="form.password" />
        <app-switch
          label="I understand that this action is permanent and cannot be undone"
          [(checked)]="form.isUnderstandReason"
        />
      </app-card>
    </app-frame>
  `,
  styles: `
    h2 {
      margin: var(--space-3) 0;
      overflow-wrap: anywhere;
      font-size: var(--text-l);
      text-align: center;
    }

    .reason {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--touch);
      padding: var(--space-1) var(--space-4);
    }
  `,
})
export class DeleteAccountComponent {
  readonly dialog = inject<DialogRef>(DialogRef);
  private readonly clientService = inject(ClientService);
  private readonly loader = inject(LoaderService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly run = injectRun();

  protected readonly user = inject(StateService).globalState.user;
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly reasons = REASONS;
  protected readonly form = live({ reason: '', cancel_other_reason: '', password: '', isUnderstandReason: false });

  protected readonly isOther = computed(() => this.form.reason === Reasons.OTHER);
  protected readonly isReady = computed(() => {
    const { reason, cancel_other_reason, password, isUnderstandReason } = this.form;
    const hasReason = this.isOther() ? cancel_other_reason.trim() : reason;
    return !!password && isUnderstandReason && (this.isClientApp || !!hasReason);
  });

  protected async onDeleteAccount(): Promise<void> {
    const isDeleted = await this.loader.hold(async () => {
      if (!(await this.checkPassword())) return false;
      const isClosed = await this.run({
        send: () => this.closeAccount(),
        // A client's login that stays on is told by a false `result`.
        expect: (_, { data }) => isSet(data?.result ?? data ?? true),
        done: null,
      });
      if (!isClosed) return false;
      // The account is gone, so the device signs out even if this request fails.
      await this.run({ send: this.userService.logout, done: null, refused: null, lost: null });
      return true;
    });
    if (!isDeleted) return;
    this.toast.info('Account has been deleted!');
    this.dialog.close();
    await this.userService.handleAfterLogout(this.isClientApp);
  }

  private async checkPassword(): Promise<boolean> {
    const check = this.isClientApp ? this.userService.checkClientPassword : this.userService.checkTrainerPassword;
    const outcome = await this.run.outcome({
      send: () => check(this.form.password),
      expect: 'success',
      done: null,
      refused: 'The password entered is incorrect. Please try again',
    });
    if (outcome.is === 'refused') this.form.password = '';
    return outcome.is === 'done';
  }

  private closeAccount(): Promise<ApiReply<ApiActionResult & { readonly result?: unknown }> | undefined> {
    if (this.isClientApp) {
      return this.clientService.saveInactiveStatus({ client_id: this.user.id, toggle_off_client_login: 1 });
    }
    const { reason, cancel_other_reason } = this.form;
    return this.userService.cancelAccount({ reason, cancel_other_reason: this.isOther() ? cancel_other_reason : '' });
  }
}
