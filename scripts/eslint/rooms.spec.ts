import { resolve } from 'node:path';
import { RuleTester } from 'eslint';
import { rooms } from './rooms';

const at = (file: string, code: string) => ({ filename: resolve('src/app', file), code });

new RuleTester().run('rooms', rooms, {
  valid: [
    at('core/ui/list.ts', `import { Frame } from './frame'`),
    at('events/event.page.ts', `import { Event } from '../core/models/event'; import { Part } from './parts/part'`),
    at('events/event.page.ts', `import { ClientsService } from '../clients/clients.service'`),
    at('events/parts/row.ts', `import { isOwing } from '../../clients/client-rules'`),
    at('shell/routes.ts', `const page = () => import('../events/event.page')`),
  ],
  invalid: [
    { ...at('core/ui/list.ts', `import { ClientsService } from '../../clients/clients.service'`), errors: 1 },
    { ...at('events/event.page.ts', `import { ClientPage } from '../clients/client.page'`), errors: 1 },
    { ...at('events/event.page.ts', `const page = () => import('../clients/client.page')`), errors: 1 },
    { ...at('events/event.page.ts', `export { state } from '../clients/client-state'`), errors: 1 },
  ],
});
