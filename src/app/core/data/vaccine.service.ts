import { Service } from '@angular/core';
import { isTrue } from '../format/checks';
import { extensionOf, uploadName } from './file-names';
import { VaccineSettings, VaccineVerificationAction } from '../models/clients/vaccine-verification';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';

/** Whether clients are vaccinated, and their proofs. */
@Service()
export class VaccineService extends ApiService {
  getSettings = () => this.hapiGet<VaccineSettings>(VaccineVerificationAction.GET_SETTINGS);
  /** False while the setting can't be read. */
  isEnabled = () =>
    this.getSettings().then(
      (reply) => isTrue(reply?.data?.enable_vaccine_verification),
      () => false,
    );
  /** Of the business that somebody signs up with. */
  getSignUpSettings = (business_name?: string) =>
    this.hapiGet<VaccineSettings>(VaccineVerificationAction.GET_SETTINGS_BY_WEBADDR, { business_name });
  setSettings = (settings: VaccineSettings) =>
    this.hapiSet<ApiActionResult>(VaccineVerificationAction.SET_SETTINGS, settings);

  getClientFiles = (client_id: string) =>
    this.hapiGet<readonly object[]>(VaccineVerificationAction.GET_FILES, { client_id });
  setClientVerified = (client_id: string, isVerified: boolean) =>
    this.hapiSet<ApiActionResult>(VaccineVerificationAction.CLIENT_VERIFIED, {
      client_id,
      vaccine_verified: isVerified ? 1 : 0,
    });
  uploadFile = (client_id: string, file: File) =>
    this.upload<ApiActionResult>(
      VaccineVerificationAction.UPLOAD_FILE,
      { client_id, attached_file: file },
      uploadName(file.name, extensionOf(file)),
    );
}
