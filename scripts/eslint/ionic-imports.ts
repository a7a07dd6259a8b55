import type { Rule } from 'eslint';

const WHOLE = '@ionic/angular';
const HAS_ENTRY = /^Ion[A-Z]|Controller$|^(Config|IonicRouteStrategy|NavParams|Platform)$/;

/**
 * Whatever is imported from `@ionic/angular` itself lands in the first bundle, even if only a lazily loaded page uses
 * it. Each part has an entry point of its own. `eslint --fix` rewrites the import.
 */
export const ionicImports: Rule.RuleModule = {
  meta: {
    type: 'problem',
    fixable: 'code',
    messages: { whole: 'Import from the entry of each part, such as @ionic/angular/ion-button: see eslint --fix.' },
  },
  create: (context) => ({
    ImportDeclaration(node) {
      if (node.source.value !== WHOLE) return;
      context.report({
        node,
        messageId: 'whole',
        fix(fixer) {
          const names = node.specifiers.map((specifier) => context.sourceCode.getText(specifier));
          const imports = Object.entries(Object.groupBy(names, entryOf));
          const lines = imports.map(([entry, parts = []]) => `import { ${parts.join(', ')} } from '${entry}';`);
          return fixer.replaceText(node, lines.join('\n'));
        },
      });
    },
  }),
};

function entryOf(name: string): string {
  if (name === 'provideIonicAngular') return `${WHOLE}/provide`;
  if (!HAS_ENTRY.test(name)) return '@ionic/core/components';
  return `${WHOLE}/${name.replace(/(?!^)[A-Z]/g, '-$&').toLowerCase()}`;
}
