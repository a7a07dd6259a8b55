import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Refused, Unanswered } from '../models/api-reply';
import { injectDraft } from './draft';

interface Invoicing {
  note: string;
  rate: number;
  address: { city: string };
}

const stored: Invoicing = { note: 'Thanks', rate: 10, address: { city: 'Leeds' } };
const newDraft = (source: Partial<Parameters<typeof injectDraft<Invoicing>>[0]> = {}) =>
  TestBed.runInInjectionContext(() => injectDraft({ load: () => Promise.resolve(stored), ...source }));

beforeEach(() => TestBed.configureTestingModule({ providers: [provideRouter([])] }));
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

  it('shows what it was opened with until the record has loaded', async () => {
    const { promise, resolve } = Promise.withResolvers<Invoicing>();
    const draft = newDraft({ load: () => promise, first: () => ({ ...stored, rate: 5 }) });
    TestBed.tick();
    expect([draft.slice.isInit, draft.slice.isCurrent, draft.record().rate]).toEqual([true, false, 5]);
    draft.record().note = 'Typed';
    const loading = draft.slice.load(draft.load);
    resolve(stored);
    await loading;
    expect(draft.record()).toEqual({ ...stored, note: 'Typed' });
  });

  it('keeps what was corrected back to the opened copy, whatever else that copy was made from', async () => {
    const rights = signal('all');
    const draft = newDraft({ first: () => ({ ...stored, rate: rights() ? 5 : 0 }) });
    TestBed.tick();
    await draft.slice.load(draft.load);
    draft.record().rate = 5;
    rights.set('few');
    TestBed.tick();
    await draft.slice.load(draft.load);
    expect(draft.record()).toEqual({ ...stored, rate: 5 });
  });

  it('is saved on top of what others have changed since it was loaded', async () => {
    const load = vi.fn(() => Promise.resolve(stored));
    const draft = newDraft({ load });
    await draft.slice.load(draft.load);
    draft.record().rate = 15;
    load.mockResolvedValueOnce({ ...stored, note: 'Their words', rate: 12 });
    const send = vi.fn((_: Invoicing) => Promise.resolve({ result: true } as const));
    await draft.save({ ...step, send });
    expect(send.mock.lastCall?.[0]).toEqual({ ...stored, note: 'Their words', rate: 15 });
  });

  describe('of a list that others change too', () => {
    interface Plan {
      name: string;
      rows: readonly string[];
    }
    const answer = (...rows: readonly string[]) => Promise.resolve<Plan>({ name: 'Core', rows });
    const send = vi.fn((_: Plan) => Promise.resolve({ result: true } as const));

    async function opened(...rows: readonly string[]) {
      send.mockClear();
      const load = vi.fn(() => answer(...rows));
      const draft = TestBed.runInInjectionContext(() => injectDraft({ load }));
      await draft.slice.load(draft.load);
      return { draft, load };
    }

    it('says so once when both have changed it, and then replaces theirs', async () => {
      const { draft, load } = await opened('Squat', 'Row');
      draft.record().rows = ['Squat', 'Row 3x'];
      load.mockImplementation(() => answer('Squat, max 20 kg', 'Row'));
      await draft.slice.load(draft.load);
      expect(await draft.save({ ...step, send })).toBeUndefined();
      expect(document.querySelector('.toast-danger')?.textContent).toContain('has been changed meanwhile');
      load.mockImplementation(() => answer('Squat, max 10 kg', 'Row'));
      expect(await draft.save({ ...step, send })).toBeTruthy();
      expect(send.mock.calls).toEqual([[{ name: 'Core', rows: ['Squat', 'Row 3x'] }]]);
    });

    it('is silent about a change that showed here before the list was edited', async () => {
      const { draft, load } = await opened('Squat');
      draft.record().name = 'Strength';
      load.mockImplementation(() => answer('Squat', 'Row'));
      await draft.slice.load(draft.load);
      draft.record().rows = ['Squat', 'Row', 'Plank'];
      expect(await draft.save({ ...step, send })).toBeTruthy();
    });

    it('is silent about an address that is signed anew, but not about the text behind it', async () => {
      const { draft, load } = await opened('https://files.example/squat.png?key=1 Squat');
      draft.record().rows = ['Row'];
      load.mockImplementation(() => answer('https://files.example/squat.png?key=2 Squat'));
      expect(await draft.save({ ...step, send })).toBeTruthy();

      await draft.slice.load(draft.load);
      draft.record().rows = ['Plank'];
      load.mockImplementation(() => answer('https://files.example/squat.png?key=3 Squat, max 20 kg'));
      expect(await draft.save({ ...step, send })).toBeUndefined();
    });
  });

  it.each([new Refused('It is gone'), new Unanswered(0)])(
    'is not sent when the record can not be read',
    async (error) => {
      const draft = newDraft({ load: vi.fn(() => Promise.reject<Invoicing>(error)).mockResolvedValueOnce(stored) });
      await draft.slice.load(draft.load);
      draft.record().rate = 15;
      const send = vi.fn(() => Promise.resolve({ result: true } as const));
      expect(await draft.save({ ...step, send })).toBeUndefined();
      expect([send.mock.calls.length, draft.record().rate]).toEqual([0, 15]);
      expect(document.querySelector('.toast-danger')?.textContent).toContain(error.message);
    },
  );

  it('counts as saved only what was sent', async () => {
    const draft = newDraft();
    await draft.slice.load(draft.load);
    draft.record().rate = 15;
    const send = () => {
      draft.record().note = 'Typed meanwhile';
      return Promise.resolve({ result: true } as const);
    };
    await draft.save({ ...step, send });
    expect(draft.slice.setting).toEqual({ ...stored, rate: 15 });
    expect(draft.isChanged()).toBe(true);
  });
});
