import { inject } from '@angular/core';
import { isOpenTo } from '#core/page/auth-guard';
import { accessOf } from '#core/page/pages';
import { BusinessService } from '#core/rules/business.service';
import { wait } from '#core/base/wait';
import { StorageService } from '#core/storage/storage.service';
import { PAGES } from './room-tables';

/** Behind the buttons of every tab's header. */
const HEADER = ['/setting-menu', '/messaging', '/chat', '/client-chat'];
/** Milliseconds in which the network is left to the first page. */
const START = 2000;

/** Loads the code of the pages one tap away once the start is over, one after another. Needs an injection context. */
export async function loadNearPages(): Promise<void> {
  const mode = inject(StorageService).isClientApp() ? 'client' : 'trainer';
  const business = inject(BusinessService);
  await wait(START);
  const visitor = { mode, isAllowed: (key: string) => business.trainerAllowed(key) } as const;
  for (const [path, entry] of Object.entries(PAGES)) {
    const isNear = path.startsWith('/tabs/') || HEADER.includes(path);
    // A failure is shown by the tap that needs the page.
    if (isNear && isOpenTo(accessOf(entry), visitor)) await entry.load().catch(() => undefined);
  }
}
