import { Rule } from '#core/ui/form/rules';

export const FILE_NAME_RULES: readonly Rule<{ name: string }>[] = [
  { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Enter a file name', isHint: true },
];
