/** Where the business may ask for its terms and conditions to be accepted. */
export enum TermsPlace {
  CLIENT_SIGNUP = 'tc_display_on_client_signup',
  PURCHASING_PACKAGE = 'tc_display_purchasing_package',
  PURCHASING_MEMBERSHIP = 'tc_display_purchasing_membership',
  PURCHASING_PRODUCT = 'tc_display_purchasing_product',
}
