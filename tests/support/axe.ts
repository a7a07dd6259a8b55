import AxeBuilder from '@axe-core/playwright';
import type { Page } from '@playwright/test';

/** The accessibility rules that the screen breaks. */
export async function violationsOf(page: Page) {
  const { violations } = await new AxeBuilder({ page })
    // Both save seconds: no second tab to gather the results, and no description of every element that passes.
    .setLegacyMode()
    .options({ resultTypes: ['violations'] })
    // Ionic's tab bar is a tab list outside any landmark, and the app switches pinch zoom off on purpose.
    .disableRules(['region', 'meta-viewport'])
    // White initials on the stock grey and yellow are the app's look. They are hidden from screen readers.
    .exclude('app-avatar-random-component .stock')
    .analyze();
  return violations;
}
