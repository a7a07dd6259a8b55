/*
 * Offers one button that sends either of two e-mails, chosen by how far the client has come with
 * the login. A client who was invited and has no password gets the activation e-mail again;
 * otherwise a password reset is sent, after a question. Both ways check the address first and
 * report the resulting change through `sent`, leaving the record itself to the parent.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { formatDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { ListRow } from '#core/ui/display/list-row';
import { ClientLoginService } from '../data/client-login.service';
import { ClientRecord } from '../data/client-record';
import { isInvited } from './login-rows';

/** Sends the activation e-mail again, or one to reset the password. */
@Component({
  selector: 'app-login-mail',
  imports: [ListRow],
  template: `
    <app-list-row
      isButton
      icon="mail-outline"
      endIcon="send-outline"
      [title]="isResend() ? 'Resend activation email' : 'Send password reset email'"
      [lines]="[lastSent() && 'Last sent ' + lastSent()]"
      (open)="send()"
    />
  `,
})
export class LoginMail {
  readonly client = input.required<ClientRecord>();
  /** Tells of a missing or invalid address, and gives false then. */
  readonly checkAddress = input.required<() => boolean>();
  /** What the e-mail has changed on the server. */
  readonly sent = output<Partial<Client>>();

  private readonly loginService = inject(ClientLoginService);
  private readonly run = injectRun();

  protected readonly isResend = computed(() => isInvited(this.client()));
  /**
   * The raw value stands in when formatting gives nothing. If no e-mail was ever sent, the result
   * is falsy and the template leaves out the "Last sent" line.
   */
  protected readonly lastSent = computed(() => {
    const date = this.client().sent_activation_email_date;
    return formatDay(date, 'dd MMM, yyyy') || date;
  });

  protected send(): void {
    // The first call reads the input signal, the second runs the function it holds. A failed check
    // stops here, before any question or request.
    if (!this.checkAddress()()) return;
    // Read once, so the key under `once` and the request name the same client even if the input
    // changes while the question is open.
    const { id } = this.client();
    void this.run(
      this.isResend()
        ? {
            once: ['activation email', id],
            send: () => this.loginService.sendActivationEmail(id),
            expect: 'success',
            done: 'Activation email sent',
            refused: 'Unable to send activation email',
            // Reports the date made here, not one from the reply. Once the parent puts it on the
            // client, `lastSent` follows.
            next: () => this.sent.emit({ sent_activation_email_date: formatDate() }),
          }
        : {
            ask: { message: 'Set this client as active and send password reset email' },
            once: ['password reset email', id],
            send: () => this.loginService.sendClientRestorePassword(id, true),
            expect: 'success',
            done: 'Password reset email sent',
            refused: 'Unable to send password reset email',
            // The question announces that the client becomes active, so the new status is reported
            // for the form to match.
            next: () => this.sent.emit({ status: Client.ACTIVE_STATUS }),
          },
    );
  }
}
