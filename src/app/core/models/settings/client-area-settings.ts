/** What the business offers its clients on the web and in the app. */
export class ClientAreaSettings {
  static readonly CODE = 'my_website_settings';
  static readonly CODE_BY_CLIENT_AREA = 'my_website_settings_by_client_area';
  static readonly SORT_STORE_CODE = 'store_sorting';
  static readonly SORT_STORE_TYPES = 'store_types_sorting';
}
