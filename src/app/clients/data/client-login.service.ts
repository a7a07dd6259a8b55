import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { Flag } from '#core/models/record';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

export interface LoginSetting {
  readonly email: string;
  readonly has_login: Flag;
  readonly suspend_access: Flag;
  readonly email_details: Flag;
}

export interface LoginForm {
  readonly email: string;
  /** The client may sign in. */
  readonly isSetLogin: boolean;
  readonly is_view_email: Flag;
  readonly suspend_access: Flag;
  /** Stays as it is when there is none. */
  readonly password?: string;
}

/** A client's login, as a trainer manages it. */
@Service()
export class ClientLoginService extends ApiService {
  sendActivationEmail = (client_id: string) =>
    this.hapiSet<ApiActionResult>(Client.SEND_ACTIVATION_EMAIL, { client_id });
  sendClientRestorePassword = (client_id: string, isReactivated = false) =>
    this.hapiSet<ApiActionResult>(Client.CLIENT_RESTORE_PASSWORD, { client_id, reactivate: isReactivated ? 1 : 0 });

  // No screen uses what follows.

  getLoginSetting = (cid: string) => this.hapiGet<LoginSetting>(Client.LOGIN_MANAGE_REQUEST, { cid });
  saveLoginSetting = (cid: string, { email, isSetLogin, is_view_email, suspend_access, password }: LoginForm) =>
    this.hapiSet<ApiActionResult>(Client.LOGIN_MANAGE_REQUEST, {
      cid,
      email,
      ...(isSetLogin
        ? { email_details: is_view_email, suspend_access, ...(password && { password }) }
        : { password: false }),
    });
  /** HTML. */
  getLoginMail = (cid: string, password: string, email: string) =>
    this.hapiGet<string>(Client.GET_LOGIN_MAIL_REQUEST, { cid, password, email });
  sendResetPasswordEmail = (email: string, pt_id: string) =>
    this.hapiSet<ApiActionResult>(Client.SEND_PASSWORD_RESET_EMAIL, { email, mode: 'clients', pt_id });
}
