/*
 * Searches the sources as text for icon names and compares them with the list in icons.ts and with
 * the SVG files that the build settings select.
 */
import { globSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import angular from '../angular.json' with { type: 'json' };

function found(files: string, pattern: RegExp): string[] {
  const sources = globSync(files).filter((file) => !file.endsWith('.spec.ts'));
  // Only the first group of a match counts as the name.
  const names = sources.flatMap((file) => [...readFileSync(file, 'utf8').matchAll(pattern)].map(([, name]) => name!));
  return [...new Set(names)].sort();
}

it('every icon that a screen names comes with the code, and no other', () => {
  // Takes names such as `add-circle-outline`; one behind `/svg/` is left to the second test.
  const named = found('src/app/**/*.{ts,html}', /(?<!\/svg\/|-)\b((?:[a-z0-9]+-)+outline|logo-[a-z]+)\b/g);
  const added = found('src/app/shell/icons.ts', /^ {2}(\w+),$/gm);
  const camelCase = (name: string) => name.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase());
  // Sorted again, because names without hyphens can fall in another order.
  expect(added).toEqual(named.map(camelCase).sort());
});

it('every icon of the styles is a file of the build', () => {
  const { assets } = angular.projects.korvane.architect.build.options;
  const glob = assets.find(({ output }) => output === 'svg')!.glob;
  const files = globSync(glob, { cwd: 'node_modules/ionicons/dist/svg' });
  expect(files).toEqual(expect.arrayContaining(found('src/**/*.{scss,ts}', /\/svg\/([\w-]+\.svg)/g)));
});
