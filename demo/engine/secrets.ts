import { createHmac, randomBytes } from 'node:crypto';

const SECRET = randomBytes(32);

/** Proves that an id came from this service. Where an address carries no token, it stands in place of the id. */
export const signatureOf = (id: string): string => createHmac('sha256', SECRET).update(id).digest('hex');

const NUMBERS = /^(ccnumber|card_?number|account_no|account_number\d?|iban)$/i;
const NEVER_KEPT = /^(cvc|cvv|card_?code)$/i;
const SECRETS = /token|password|session_id|secret/i;

/** Cuts card and account numbers as the request is read, so that no action ever sees a whole one. */
export function readBody(text: string): unknown {
  return JSON.parse(text, (name, value: unknown) => {
    if (NEVER_KEPT.test(name)) return undefined;
    return NUMBERS.test(name) ? lastDigits(value) : value;
  });
}

export function lastDigits(number: unknown): string {
  return String(number ?? '')
    .replace(/\s/g, '')
    .slice(-4);
}

/** A copy that may be looked at: without tokens and passwords, files by their names. */
export function withoutSecrets(body: object): Record<string, unknown> {
  const text = JSON.stringify(body, (name, value: unknown) => {
    if (value instanceof File) return value.name;
    return SECRETS.test(name) && typeof value === 'string' ? undefined : value;
  });
  return JSON.parse(text) as Record<string, unknown>;
}
