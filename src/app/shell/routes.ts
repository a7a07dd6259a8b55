import { Routes } from '@angular/router';
import './icons';
import { host } from '#core/page/pages';
import { toRoutes } from '#core/page/route-table';
import { PAGES } from './room-tables';
import { TabsPageModule } from './tabs.page';

export * from './common-blocks';
export * from './late-code';

const shell = {
  '/tabs': host('both', async () => TabsPageModule),
};

declare module '#core/page/pages' {
  interface Rooms {
    shell: typeof shell;
  }
}

/** Every page. This file is the second bundle: with it come the tab bar, the dashboard and the blocks they use. */
export const routes: Routes = toRoutes({ ...PAGES, ...shell });
