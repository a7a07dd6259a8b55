/*
 * Runs the import rule on one-line sources that pretend to lie in src/app, and compares the
 * message and the fixed text. The files need not exist, since the rule judges by paths alone.
 */
import { resolve } from 'node:path';
import { RuleTester } from 'eslint';
import { rooms } from './rooms';

/**
 * `events` stands after `clients` in ROOMS, so imports from there can fail as `private` but not as
 * `upward`.
 */
const INFO = 'events/info/info.page.ts';
/**
 * The path must be absolute, because the rule measures it from its own src/app. Relative to the
 * working directory, that fits only a run from the project root.
 */
const at = (file: string, code: string) => ({ filename: resolve('src/app', file), code });
/**
 * With `output` null, RuleTester demands that the rule offers no fix; `hash` and `relative` do
 * rewrite the import.
 */
const refused = (messageId: string, file: string, code: string, output: string | null = null) => ({
  ...at(file, code),
  errors: [{ messageId }],
  output,
});

new RuleTester().run('rooms', rooms, {
  valid: [
    at('core/ui/list.ts', `import { Frame } from './frame'`),
    at('events/editor/event.page.ts', `import { Event } from '#core/models/event'; import { Part } from './part'`),
    at('events/editor/event.page.ts', `import { ClientsService } from '#clients/data/clients.service'`),
    at('events/editor/event.page.ts', `import { Picker } from '#clients/widgets/picker.dialog'`),
    at('shell/routes.ts', `import { routes } from '#events/routes'`),
  ],
  invalid: [
    refused('upward', 'core/ui/list.ts', `import { ClientsService } from '#clients/data/clients.service'`),
    refused('upward', 'core/models/event.ts', `import { run } from '../feedback/run'`),
    refused('upward', 'calendar/row/row.ts', `import { Notes } from '../../events/widgets/notes.widget'`),
    refused('private', INFO, `import { ClientPage } from '#clients/details/client.page'`),
    refused('private', 'shell/routes.ts', `const page = () => import('#clients/details/client.page')`),
    refused('private', INFO, `export { state } from '#clients/client-state'`),
    refused('hash', INFO, `import { Frame } from '../../core/ui/frame'`, `import { Frame } from '#core/ui/frame'`),
    refused(
      'relative',
      INFO,
      `import { Head } from '#events/widgets/head.widget'`,
      `import { Head } from '../widgets/head.widget'`,
    ),
    refused('relative', INFO, `import { Head } from '#events/info/head'`, `import { Head } from './head'`),
    refused('unknown', 'attic/data/box.ts', `export const box = 1`),
  ],
});
