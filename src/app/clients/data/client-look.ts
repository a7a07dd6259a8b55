import { Client } from '#core/models/clients/client';
import type { Person } from '#core/ui/display/list-row';

/** The accounts of a family come without `full_name`. */
export const nameOf = ({ full_name, first, last }: Client) => full_name || [first, last].filter(Boolean).join(' ');

export const personOf = ({ photo_filename_webpath, first, last, color }: Partial<Client>): Person => ({
  photo: photo_filename_webpath,
  first,
  last,
  color,
});
