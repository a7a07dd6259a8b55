import { ChangeDetectorRef, Component, inject, input } from '@angular/core';
import { Routes } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { injectMarks, Rule } from '#core/ui/form/rules';
import { UserService } from '#session/data/user.service';
import { isEmpty } from '#core/format/checks';
import { Password } from '../widgets/password.widget';
import { Submit } from '../widgets/submit.widget';

interface Form {
  old_password: string;
  new_password: string;
  new_password_confirm: string;
}

const EMPTY: Form = { old_password: '', new_password: '', new_password_confirm: '' };
const PASSWORD_MIN_LENGTH = 8;
const MESSAGES = {
  passwordNotMatch: 'The passwords do not match.',
  emptyFieldPassword: 'Please enter all password fields.',
  lengthPassword: `Password must be at least ${PASSWORD_MIN_LENGTH} characters.`,
  passwordChanged: 'Your password was changed!',
};
const differ = ({ new_password, new_password_confirm }: Form) => new_password !== new_password_confirm;

const RULES: readonly Rule<Form>[] = [
  ...(['old_password', 'new_password', 'new_password_confirm'] as const).map((field) => ({
    field,
    isBroken: (form: Form) => isEmpty(form[field]),
    message: MESSAGES.emptyFieldPassword,
  })),
  { field: 'new_password', isBroken: differ, message: MESSAGES.passwordNotMatch },
  { field: 'new_password_confirm', isBroken: differ, message: MESSAGES.passwordNotMatch },
  {
    field: 'new_password',
    isBroken: ({ new_password }) => new_password.length < PASSWORD_MIN_LENGTH,
    message: MESSAGES.lengthPassword,
    isHint: true,
  },
];

@Component({
  selector: 'app-change-password',
  imports: [Field, Frame, Password, Submit],
  template: `
    <app-frame title="Change password" action="Save" [back]="goBackMyProfilePage" (confirm)="onSave()">
      <form class="card" (send)="onSave()">
        <app-field label="Email">
          <input name="email" autocomplete="username" disabled [value]="email" />
        </app-field>
        <app-password
          label="Enter current password"
          name="old_password"
          [isWrong]="marks.wrong().has('old_password')"
          [(value)]="form.old_password"
        />
        <app-password
          label="New password"
          name="new_password"
          [isNew]="true"
          [isWrong]="marks.wrong().has('new_password')"
          [(value)]="form.new_password"
        />
        <app-password
          label="Re-enter new password"
          name="new_password_confirm"
          [isNew]="true"
          [isWrong]="marks.wrong().has('new_password_confirm')"
          [(value)]="form.new_password_confirm"
        />
      </form>
    </app-frame>
  `,
})
export class ChangePasswordPage {
  /** The settings page that opened this one. */
  readonly returnUrl = input<string>();

  private readonly navigation = inject(NavController);
  private readonly run = injectRun();
  private readonly storage = inject(StorageService);
  private readonly userService = inject(UserService);
  private readonly view = inject(ChangeDetectorRef);
  protected readonly email = inject(StateService).globalState.user.email;
  protected readonly form = live({ ...EMPTY });
  protected readonly marks = injectMarks(RULES);
  protected readonly goBackMyProfilePage = () =>
    this.navigation.navigateBack(`/${this.returnUrl() || 'setting-personal'}`);

  /** Called by Ionic, which may keep the page below the next one: without the passwords, and no longer rendered by itself. */
  ionViewDidLeave(): void {
    Object.assign(this.form, EMPTY);
    this.view.detectChanges();
  }

  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.form)) return;
    const record = { email: this.email, ...this.form };
    await this.run({
      send: () =>
        this.storage.isClientApp()
          ? this.userService.updateClientPersonalSettings(record)
          : this.userService.updateUserPersonalSettings(record),
      expect: 'success',
      busy: 'isLoading',
      done: MESSAGES.passwordChanged,
      lost: MAY_BE_DONE,
      next: () => this.goBackMyProfilePage(),
    });
  }
}

export const ChangePasswordModule: Routes = [{ path: '', component: ChangePasswordPage }];
