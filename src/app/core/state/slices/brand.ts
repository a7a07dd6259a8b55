export class Brand {
  /** Absent until the server has recognised the brand's name. */
  id: string | undefined = undefined;
  name = '';
  /** The app's own, until there is a brand. */
  logo = 'assets/img/logo.svg';
  color = '';
  secondColor = '';
  loginColor = '';
  loginBackground = '';
  isDark = false;
  isMainSameLogin = false;
  isClientSignupDisabled = false;
  isSsoLoginEnabled = false;
  contact: unknown = undefined;

  constructor(initial?: Partial<Brand>) {
    Object.assign(this, initial);
  }
}
