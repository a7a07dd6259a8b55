import { dirname, join, relative, resolve, sep } from 'node:path';
import type { Rule } from 'eslint';

const APP = resolve(import.meta.dirname, '../../src/app');

/** What a room exports on purpose. The shell opens every room's pages. */
const EXPORTED = /(\.service|\.widget|-rules)$/;

/** Keeps the rooms of src/app apart, so that one can change without a look at the others. */
export const rooms: Rule.RuleModule = {
  meta: {
    type: 'problem',
    messages: {
      core: 'core stands below the rooms and imports nothing from them.',
      room: 'A room uses of another one only its services, widgets and rules (*.service.ts, *.widget.ts, *-rules.ts).',
    },
  },
  create(context) {
    const here = roomOf(context.filename);

    function check({ source }: { source?: unknown }): void {
      const path = (source as { value?: unknown } | null | undefined)?.value;
      if (!here || here === 'shell' || typeof path !== 'string' || !path.startsWith('.')) return;
      const there = roomOf(join(dirname(context.filename), path));
      if (!there || there === here || there === 'core') return;
      if (here === 'core') context.report({ node: source as Rule.Node, messageId: 'core' });
      else if (!EXPORTED.test(path)) context.report({ node: source as Rule.Node, messageId: 'room' });
    }

    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};

function roomOf(file: string): string | undefined {
  const [room, inside] = relative(APP, file).split(sep);
  return room === '..' || !inside ? undefined : room;
}
