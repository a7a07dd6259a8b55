/*
 * Adds sample brands, each with a logo drawn from its name. The drawing is stored first and the
 * record second. Both go by the name: `signin_logo` repeats the address that storeDrawing builds,
 * with a slash in front, so change the two together.
 */
import { wordmark } from '../../scripts/assets/lettering';
import type { BrandRecord } from '../records/business';
import type { Db } from '../records/db';
import { storeDrawing } from './files';

/** "quenby", the name of the plain build, has no record, so that registration stays within reach. */
export function addBrands(db: Db): void {
  const add = (name: string, main_color: string, details: Partial<BrandRecord> = {}) => {
    const brand = {
      name,
      signin_logo: `/files/${name}.svg`,
      main_color,
      signin_fonts_color: '#282b31',
      signin_background_color: '#ffffff',
      css_template: '',
      disallow_clients_signup: 0,
      sso_login_enabled: 0,
      contact_lines: ['Northside Studio', '8 Quay Lane, Sydney', '0290 000 000'],
      ...details,
    } as const;
    // A dark brand draws its logo in the font colour: ravik's main colour, #1b2a41, is also its
    // background, so the logo would vanish.
    const logo = wordmark(name, brand.css_template === 'dark' ? brand.signin_fonts_color : main_color);
    storeDrawing(db, name, logo);
    db.brands.add(brand);
  };
  add('pellard', '#0f6f5c', { signin_fonts_color: '#ffffff' });
  add('ravik', '#1b2a41', {
    css_template: 'dark',
    signin_fonts_color: '#ffd166',
    signin_background_color: '#1b2a41',
    sso_login_enabled: 1,
  });
  add('ostwin', '#c8102e', { disallow_clients_signup: 1 });
  add('marrowby', '#5a3e85');
}
