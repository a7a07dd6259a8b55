/**
 * Names the requests for reading and saving the vaccine settings, handling a client's files and
 * marking a client as verified.
 */
export enum VaccineVerificationAction {
  GET_SETTINGS = 'get_vaccine_verification_settings',
  GET_SETTINGS_BY_WEBADDR = 'get_vaccine_verification_settings_by_webaddr',
  SET_SETTINGS = 'set_vaccine_verification_settings',
  GET_FILES = 'get_vaccine_verification_client_files',
  UPLOAD_FILE = 'upload_vaccine_verification_file',
  CLIENT_VERIFIED = 'client_vaccine_verified',
}

/** The business's switches, read as the texts "0" and "1" and sent as numbers. */
export interface VaccineSettings {
  /**
   * The text "0" is truthy, so convert it to a number before using it as a condition.
   */
  readonly enable_vaccine_verification?: string | number;
  readonly display_vaccination_on_sign_up?: string | number;
  readonly display_vaccination?: string | number;
}
