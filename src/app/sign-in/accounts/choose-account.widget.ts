import { Component, inject, input } from '@angular/core';
import { LoaderService } from '#core/feedback/loader.service';
import { injectHandOver } from '#core/page/hand-over';
import { CHOICE_PAGES } from '#session/data/sign-in-step';
import { UserService } from '#session/data/user.service';
import { AccountChoice, AccountRow } from '../data/account-choices';
import { AccountList } from '../widgets/account-list.widget';

/** Shown when a login matches several accounts. Choosing one repeats the login for it with the same password. */
@Component({
  selector: 'app-choose-account',
  imports: [AccountList],
  template: `
    <app-account-list
      [title]="choice().title"
      lead="You have successfully signed in!"
      [note]="choice().note(familyEmail)"
      [load]="load"
      (choose)="signIn($event)"
    />
  `,
})
export class ChooseAccount {
  readonly choice = input.required<AccountChoice>();

  private readonly userService = inject(UserService);
  private readonly loader = inject(LoaderService);
  private readonly handOver = injectHandOver(...CHOICE_PAGES);
  protected readonly familyEmail = this.handOver.familyEmail ?? '';

  protected readonly load = async () => this.choice().rows(this.handOver[this.choice().list] ?? []);

  protected async signIn({ login }: AccountRow): Promise<void> {
    const { isFirstStep, isSwitch } = this.choice();
    const { user: credentials, after } = this.handOver;
    const reply = await this.loader.hold(() => this.userService.login(credentials, login));
    if (!reply) return;
    const result = { ...reply.data, ...(isSwitch && { reload: true }) };
    const isExpected = !after?.isFor || after.isFor(login, result.user);
    await this.userService.handleAfterLogin(
      result,
      isFirstStep ? credentials : undefined,
      isExpected ? after : undefined,
    );
  }
}
