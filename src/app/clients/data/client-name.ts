import { Client } from '#core/models/clients/client';

/** The accounts of a family come without `full_name`. */
export const nameOf = ({ full_name, first, last }: Client) => full_name || [first, last].filter(Boolean).join(' ');
