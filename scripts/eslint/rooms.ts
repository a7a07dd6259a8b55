import { dirname, join, relative, resolve, sep } from 'node:path';
import type { Rule } from 'eslint';

const APP = resolve(import.meta.dirname, '../../src/app');

/** From the ground up. A room imports only from the rooms before it, so there can be no circle. */
export const ROOMS = [
  'core',
  'forms',
  'session',
  'clients',
  'documents',
  'messaging',
  'payments',
  'payment-methods',
  'workouts',
  'calendar',
  'events',
  'services',
  'client-services',
  'direct-debit',
  'bookings',
  'invoices',
  'training',
  'finances',
  'store',
  'client-profile',
  'dashboard',
  'client-area',
  'sign-in',
  'settings',
  'shell',
];

/** The folders of core, likewise. */
const CORE = [
  'base',
  'format',
  'models',
  'storage',
  'state',
  'native',
  'page',
  'feedback',
  'remote',
  'rules',
  'data',
  'ui',
];

/** What other rooms may import of a room. All of core is public. */
const PUBLIC = ['routes', 'data', 'widgets'];

/** Keeps the rooms of src/app apart, so that one can change without a look at the others. */
export const rooms: Rule.RuleModule = {
  meta: {
    type: 'problem',
    fixable: 'code',
    messages: {
      unknown: '"{{room}}" is not in the list of rooms (scripts/eslint/rooms.ts).',
      upward: '{{here}} comes before {{room}} and cannot import from it. Move the shared piece down.',
      private: 'Only routes.ts, data/ and widgets/ of {{room}} are public.',
      hash: 'Import from another room as "#{{room}}/…".',
      relative: 'Imports inside a room are relative.',
    },
  },
  create(context) {
    const [here, part] = placeOf(context.filename);
    const isOrdered = here === 'core' && !context.filename.endsWith('.spec.ts');

    function check({ source }: { source?: unknown }): void {
      const path = (source as { value?: unknown } | null | undefined)?.value;
      if (!here || typeof path !== 'string' || !/^[.#]/.test(path)) return;
      const isHash = path.startsWith('#');
      const target = isHash ? join(APP, path.slice(1)) : join(dirname(context.filename), path);
      const [room, folder] = placeOf(target);
      const isUpInCore = isOrdered && room === 'core' && CORE.indexOf(folder!) > CORE.indexOf(part!);
      const messageId = room && (isUpInCore ? 'upward' : faultOf(here, room, folder!, isHash));
      if (!messageId) return;
      const node = source as Rule.Node;
      // Editors add an allowed import in the wrong spelling: `eslint --fix` gives it the right one.
      const isAllowed = messageId === 'hash' || messageId === 'relative';
      const spelled = isHash ? fromHere(context.filename, target) : `#${relative(APP, target)}`;
      const fix = isAllowed ? (fixer: Rule.RuleFixer) => fixer.replaceText(node, `'${spelled}'`) : null;
      const data = isUpInCore ? { here: part!, room: folder! } : { here, room };
      context.report({ node, messageId, data, fix });
    }

    return {
      Program(node) {
        if (here && !ROOMS.includes(here)) context.report({ node, messageId: 'unknown', data: { room: here } });
      },
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

function faultOf(here: string, room: string, folder: string, isHash: boolean): string | undefined {
  if (room === here) return isHash ? 'relative' : undefined;
  if (!ROOMS.includes(room)) return 'unknown';
  if (ROOMS.indexOf(room) > ROOMS.indexOf(here)) return 'upward';
  if (room !== 'core' && !PUBLIC.includes(folder)) return 'private';
  return isHash ? undefined : 'hash';
}

function fromHere(file: string, target: string): string {
  const path = relative(dirname(file), target);
  return path.startsWith('.') ? path : `./${path}`;
}

/** The room of a file and the first path segment inside it; nothing for a file outside the rooms. */
function placeOf(file: string): readonly string[] {
  const [room, folder] = relative(APP, file).split(sep);
  return room === '..' || !folder ? [] : [room!, folder];
}
