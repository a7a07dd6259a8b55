import { TestBed } from '@angular/core/testing';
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

  it('sends nothing before the record has loaded', async () => {
    const send = vi.fn();
    await newDraft().save({ ...step, send });
    expect(send).not.toHaveBeenCalled();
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
