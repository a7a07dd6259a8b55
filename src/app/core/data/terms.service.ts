import { Service } from '@angular/core';
import { ClientAreaSettings } from '../models/settings/client-area-settings';
import { SignupClientData } from '../models/account/signup-client-data';
import { ApiReply } from '../models/api-reply';
import { ApiService } from '../remote/api.service';

export interface Terms {
  /** HTML. */
  readonly terms_conditions_message?: string;
  /** The places that ask for them: a list, or the JSON text of one. */
  readonly terms_conditions_options?: string | readonly string[] | null;
}

/** The terms and conditions of the business to sign up with, else of one's own. */
@Service()
export class TermsService extends ApiService {
  async getTerms(businessId: string): Promise<ApiReply<Terms> | undefined> {
    // First: a sign-up link may be opened by somebody who is signed in elsewhere.
    if (businessId) return this.hapiGet(SignupClientData.CODE, { pt_id: businessId });
    return this.storage.getToken() ? this.hapiGet(ClientAreaSettings.CODE) : undefined;
  }
}
