/*
 * Turns a package id into a brand name, a branding reply into a `Brand`, and a `Brand` into the
 * style variables for the page. The three steps are pure and run in that order, and the caller
 * does the fetching and the styling. The name picks the brand's entry in the table of special
 * colours, so it has to match a key there exactly, in lower case.
 */
import { isSet } from '#core/format/checks';
import { Environment } from '#core/base/environment';
import { Brand } from '#core/state/slices/brand';

/** The look of a branded edition, as the service keeps it. */
export interface BrandAnswer {
  readonly brand_pt_id?: string;
  readonly signin_logo: string;
  readonly main_color: string;
  readonly signin_fonts_color: string;
  readonly signin_background_color: string;
  readonly css_template: string;
  /**
   * The switches are `unknown` because they may come as a number or a string. Through `isSet`, 1
   * and '1' count as on, '0' and a missing value as off.
   */
  readonly app_settings?: { readonly disallow_clients_signup: unknown };
  readonly sso_for_clients?: { readonly sso_login_enabled: unknown };
  readonly brand_contact_info?: unknown;
}

/** A phone's edition is known by the last part of its package id. */
export function brandNameOf(packageId: string | undefined): string {
  // `||` rather than `??`, since an id that ends in a dot gives an empty string, which must also
  // fall back.
  return packageId?.split('.').at(-1)?.toLowerCase() || Environment.BRAND;
}

/**
 * The main colour fills both `color` and `secondColor`. A light brand never counts as having one
 * colour for both, even when the two values are equal.
 */
export function brandOf(name: string, answer: BrandAnswer): Brand {
  const isDark = answer.css_template === 'dark';
  return new Brand({
    id: answer.brand_pt_id,
    name,
    logo: Environment.BASE_URL + answer.signin_logo,
    color: answer.main_color,
    secondColor: answer.main_color,
    loginColor: answer.signin_fonts_color,
    loginBackground: answer.signin_background_color,
    isDark,
    isMainSameLogin: isDark && answer.main_color === answer.signin_background_color,
    isClientSignupDisabled: isSet(answer.app_settings?.disallow_clients_signup),
    isSsoLoginEnabled: isSet(answer.sso_for_clients?.sso_login_enabled),
    contact: answer.brand_contact_info,
  });
}

/**
 * The key type admits only names that begin with two dashes, as CSS custom properties must.
 */
type Variables = Readonly<Record<`--${string}`, string>>;

/** The style variables that a brand sets; all others keep the app's own look. */
export function brandVariables(brand: Brand): Variables {
  const { name, color, secondColor, loginColor, loginBackground, isDark } = brand;
  // Order matters: the brand's own entries come last and so replace the general ones. An absent
  // colour or an unlisted name spreads nothing, which leaves those variables out instead of
  // setting them empty.
  return {
    '--brand-color': color,
    '--brand-second-color': secondColor,
    ...(loginColor && { '--login-color': loginColor }),
    ...(isDark && loginBackground && { '--login-background': loginBackground }),
    '--booking-header': color,
    '--booking-header-second': secondColor,
    ...OWN[name]?.(brand),
  };
}

const OWN: Readonly<Record<string, (brand: Brand) => Variables>> = {
  pellard: ({ loginColor }) => ({ '--brand-label-color': loginColor }),
  ravik: ({ color, loginColor }) => ({
    '--brand-label-color': loginColor,
    '--footer-background': color,
    '--tab-bar-background': color,
    '--footer-selected-color': loginColor,
    '--footer-selected-text-color': loginColor,
  }),
  ostwin: ({ color }) => ({
    '--link-color': color,
    '--info-color': '#000000',
    '--info-background': '#e1e6f0',
    '--footer-selected-color': color,
    '--footer-selected-text-color': '#fff',
    '--tab-bar-background': rgba(color, 0.65),
    '--booking-header': '#000000',
    '--booking-header-second': '#000000',
  }),
  marrowby: () => ({ '--gray-background': '#C6C8CA' }),
};

/** "#abc" or "#aabbcc" with an opacity. */
export function rgba(color: string, opacity: number): string {
  const digits = color.replace('#', '');
  // "#abc" doubles each digit to aa, bb, cc, which gives 170, 187, 204. Longer values are cut into
  // pairs, and `match` answers null when there is no pair, hence the empty list.
  const pairs = digits.length === 3 ? [...digits].map((digit) => digit + digit) : (digits.match(/../g) ?? []);
  return `rgba(${[...pairs.map((pair) => parseInt(pair, 16)), opacity].join()})`;
}
