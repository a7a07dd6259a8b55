import { clientDefaults } from './client-defaults';

const own = { trainer_id: '7', default_session_cost: 45 };
const none = { trainer_id: '', default_session_cost: 0 };
const session = { id: '', is_class: false };
const owner = { trainers: [{ id: '5' }, { id: '7' }], mayChooseTrainer: true, ownerId: '5' };

it.each([
  ['a session', own, session, owner, { trainer_id: '7', cost: 45 }],
  ['a client without a trainer or a price', none, session, owner, { trainer_id: '5' }],
  ['a client whose trainer is 0', { ...none, trainer_id: '0' }, session, owner, { trainer_id: '5' }],
  ['a new class', own, { id: '', is_class: true }, owner, { trainer_id: '7' }],
  ['a saved class', own, { id: '4', is_class: true }, owner, {}],
  ['staff with their own calendar', own, session, { ...owner, mayChooseTrainer: false }, { cost: 45 }],
  ['a trainer who has left', { ...own, trainer_id: '9' }, session, owner, { cost: 45 }],
])('%s', (_, client, event, choice, expected) => expect(clientDefaults(client, event, choice)).toEqual(expected));
