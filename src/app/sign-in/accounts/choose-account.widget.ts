import { Component, inject, input, OnDestroy } from '@angular/core';
import { LoaderService } from '#core/feedback/loader.service';
import { UserSignIn } from '#core/models/account/user-sign-in';
import { NavParamsService } from '#core/page/nav-params.service';
import { AfterLogin, UserService } from '#session/data/user.service';
import { Account, AccountChoice, AccountRow } from '../data/account-choices';
import { AccountList } from '../widgets/account-list.widget';

/** After a login that opened several accounts: the chosen one repeats it with the same password. */
@Component({
  selector: 'app-choose-account',
  imports: [AccountList],
  template: `
    @if (handOver) {
      <app-account-list
        [title]="choice().title"
        lead="You have successfully signed in!"
        [note]="choice().note(familyEmail)"
        [load]="load"
        (choose)="signIn($event)"
      />
    }
  `,
})
export class ChooseAccount implements OnDestroy {
  readonly choice = input.required<AccountChoice>();

  private readonly userService = inject(UserService);
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  protected readonly handOver = this.navParams.state?.['user'] ? this.navParams.state : null;
  protected readonly familyEmail = String(this.handOver?.['familyEmail'] ?? '');

  protected readonly load = async () =>
    this.choice().rows((this.handOver?.[this.choice().list] ?? []) as readonly Account[]);

  constructor() {
    if (!this.handOver) this.navParams.backRouter();
  }

  /** The typed password must not stay behind. */
  ngOnDestroy(): void {
    if (this.navParams.state === this.handOver) this.navParams.state = null;
  }

  protected async signIn({ login }: AccountRow): Promise<void> {
    const { isFirstStep, isSwitch } = this.choice();
    const credentials = this.handOver?.['user'] as UserSignIn;
    const reply = await this.loader.hold(() => this.userService.login(credentials, login));
    if (!reply) return;
    const result = { ...reply.data, ...(isSwitch && { reload: true }) };
    const after = this.handOver?.['after'] as AfterLogin | undefined;
    await this.userService.handleAfterLogin(result, isFirstStep ? credentials : undefined, after);
  }
}
