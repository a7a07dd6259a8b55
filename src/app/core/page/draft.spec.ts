import { TestBed } from '@angular/core/testing';
import { Refused } from '../remote/api-reply';
import { StateService } from '../state/state.service';
import { injectDraft } from './draft';

interface Invoicing {
  note: string;
  rate: number;
  address: { city: string };
}

const stored: Invoicing = { note: 'Thanks', rate: 10, address: { city: 'Leeds' } };
const newDraft = () => TestBed.runInInjectionContext(() => injectDraft({ load: () => Promise.resolve(stored) }));
const step = { expect: 'success', done: null } as const;

describe('a draft', () => {
  it('keeps edits, and takes the other fields, when a late answer comes', async () => {
    const draft = newDraft();
    await draft.slice.load(draft.load);
    draft.record().address.city = 'York';
    await draft.slice.load(() => Promise.resolve({ ...stored, rate: 20 }));
    expect(draft.record()).toEqual({ note: 'Thanks', rate: 20, address: { city: 'York' } });
    expect(stored.address.city).toBe('Leeds');
  });

  it('sends nothing while the record is not the one that the server has', async () => {
    const draft = newDraft();
    const send = vi.fn(() => Promise.resolve({ result: true } as const));
    const sent = async () => (await draft.save({ ...step, send }), send.mock.calls.length);
    expect(await sent()).toBe(0);
    await draft.slice.load(draft.load);
    expect(await sent()).toBe(1);

    const { promise, resolve } = Promise.withResolvers<Invoicing>();
    const reload = draft.slice.load(() => promise);
    expect(await sent()).toBe(1);
    resolve(stored);
    await reload;
    expect(await sent()).toBe(2);

    await draft.slice.load(() => Promise.reject(new Refused('Not now')));
    expect(await sent()).toBe(2);
  });

  it('can be saved only after another load when the answer to a save was lost', async () => {
    const draft = newDraft();
    await draft.slice.load(draft.load);
    draft.record().rate = 15;
    TestBed.inject(StateService).unanswered();
    expect(draft.slice.isCurrent).toBe(false);
    await draft.slice.load(draft.load);
    expect([draft.slice.isCurrent, draft.record().rate]).toEqual([true, 15]);
  });

  it('counts as saved only what was sent', async () => {
    const draft = newDraft();
    await draft.slice.load(draft.load);
    draft.record().rate = 15;
    const saving = draft.save({ ...step, send: () => Promise.resolve({ result: true }) });
    draft.record().note = 'Typed meanwhile';
    await saving;
    expect(draft.slice.setting).toEqual({ ...stored, rate: 15 });
    expect(draft.isChanged()).toBe(true);
  });
});
