import js from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import ts from 'typescript-eslint';
import { rooms } from './scripts/eslint/rooms.ts';
import { ionicImports } from './scripts/eslint/ionic-imports.ts';

// Prettier decides on form. These rules look for mistakes only, and for what keeps the rooms apart.
export default defineConfig(
  globalIgnores(['dist*/', '.angular/', 'android/', 'ios/', 'public/', 'playwright-report/', 'test-results/']),
  {
    files: ['**/*.ts'],
    extends: [js.configs.recommended, ts.configs.recommended],
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      // An interface beside a class of the same name types the fields that its constructor copies.
      '@typescript-eslint/no-empty-object-type': 'off',
      '@typescript-eslint/no-unsafe-declaration-merging': 'off',
      '@typescript-eslint/await-thenable': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/no-misused-spread': ['error', { allow: ['string'] }],
      '@typescript-eslint/no-unnecessary-type-assertion': 'error',
      '@typescript-eslint/no-unused-private-class-members': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { args: 'none', ignoreRestSiblings: true }],
      '@typescript-eslint/restrict-template-expressions': ['error', { allowNumber: true, allowBoolean: true }],
      '@typescript-eslint/unbound-method': ['error', { ignoreStatic: true }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { korvane: { rules: { rooms, 'ionic-imports': ionicImports } } },
    rules: {
      'korvane/rooms': 'error',
      'korvane/ionic-imports': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'ClassDeclaration[decorators.0.expression.callee.name=/^(Component|Directive)$/] > ClassBody > PropertyDefinition[readonly!=true][declare!=true]',
          message:
            'A plain field that changes leaves an old screen: make it a readonly signal, computed or live record.',
        },
        {
          // Segments are for the inner pages of one page module, which no routes.ts lists.
          selector: 'CallExpression[callee.property.name="navigateForward"][arguments.0.type!="ArrayExpression"]',
          message: 'Use navParams.open(path, record): the compiler checks both.',
        },
        {
          selector: 'NewExpression[callee.name="Date"][arguments.length=0]',
          message:
            'The phone may be abroad: businessNow() is the time of the business. What shows takes it from ClockService.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      // A label around projected content has its control.
      '@angular-eslint/template/label-has-associated-control': 'off',
      'no-restricted-syntax': [
        'error',
        {
          selector: 'BoundAttribute[name="innerHTML"]:not([value.source=/\\| (name|markup|server)\\b/])',
          message: 'A name must never become a link or an image: use `| name`, or [appRichHtml] for formatted text.',
        },
      ],
    },
  },
  {
    files: ['src/app/core/models/**/*.ts', 'demo/**/*.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            { group: ['@angular/*', '@ionic/*'], message: 'The demo service runs this, and it has no screen.' },
          ],
        },
      ],
    },
  },
  {
    // Tests compare the bare fields of records.
    files: ['**/*.spec.ts'],
    rules: { '@typescript-eslint/no-misused-spread': 'off' },
  },
);
