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

/** The terms and conditions of one's business, or of the one to sign up with. */
@Service()
export class TermsService extends ApiService {
  async getTerms(businessId: string): Promise<ApiReply<Terms> | undefined> {
    if (this.storage.getToken()) return this.hapiGet(ClientAreaSettings.CODE);
    return businessId ? this.hapiGet(SignupClientData.CODE, { pt_id: businessId }) : undefined;
  }
}
