import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { DialogRef } from '../../feedback/dialog.service';
import { Refused } from '../../models/api-reply';
import { itemState } from '../../state/item-state';
import { StateService } from '../../state/state.service';
import { Frame } from './frame';

const pop = vi.fn(() => Promise.resolve(true));
const navigateBack = vi.fn();
const back = vi.fn();

async function open(inputs: object, dialog?: DialogRef) {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: NavController, useValue: { pop, navigateBack } },
      dialog ? { provide: DialogRef, useValue: dialog } : [],
    ],
  });
  const frame = TestBed.createComponent(Frame);
  for (const [name, value] of Object.entries({ title: 'Note', ...inputs })) frame.componentRef.setInput(name, value);
  await frame.whenStable();
  const screen = frame.nativeElement as HTMLElement;
  const tap = async (selector: string) => {
    screen.querySelector<HTMLElement>(selector)?.click();
    await frame.whenStable();
  };
  return { frame, screen, tap };
}

test('the add button is named after its current label', async () => {
  const { frame, screen } = await open({ addLabel: 'Add exercise' });
  frame.componentRef.setInput('addLabel', 'Add plan');
  await frame.whenStable();
  // Inside the button: Ionic would keep the first label of the button itself.
  expect(screen.querySelector('ion-fab-button [aria-label]')?.getAttribute('aria-label')).toBe('Add plan');
});

test('the button at the foot is off and turns while a form is sent', async () => {
  const { frame, screen } = await open({ action: 'Save' });
  const button = screen.querySelector('ion-footer ion-button') as HTMLIonButtonElement;
  expect([button.textContent.trim(), button.disabled]).toEqual(['Save', false]);
  Object.assign(TestBed.inject(StateService).globalState, { isLoading: true });
  await frame.whenStable();
  expect([button.textContent.trim(), button.disabled]).toEqual(['', true]);
  expect(button.querySelector('ion-spinner')).not.toBeNull();
});

test('its buttons wait for what it stands for, and the way back never does', async () => {
  const slice = itemState<string>({ follows: ['money'] });
  const { frame, screen, tap } = await open({ action: 'Finish', addLabel: 'Add', slice });
  const off = () => ({
    head: !!screen.querySelector('[slot=end].is-stale'),
    add: screen.querySelector('ion-fab-button')?.disabled,
    foot: screen.querySelector<HTMLIonButtonElement>('ion-footer ion-button')?.disabled,
  });
  expect(off(), 'at first').toEqual({ head: false, add: false, foot: true });
  const load = (record: Promise<string>) => slice.load(() => record).then(() => frame.whenStable());
  await load(Promise.resolve('unpaid'));
  expect(off(), 'loaded').toEqual({ head: false, add: false, foot: false });

  TestBed.inject(StateService).changed('money');
  await frame.whenStable();
  expect(off(), 'changed').toEqual({ head: true, add: true, foot: true });
  await load(Promise.reject(new Refused('Not now')));
  expect(off(), 'the reload failed').toEqual({ head: true, add: true, foot: true });
  await tap('ion-header ion-button');
  expect(pop).toHaveBeenCalledOnce();
  await load(Promise.resolve('paid'));
  expect(off(), 'loaded again').toEqual({ head: false, add: false, foot: false });
});

test('a button that is no use yet says why, and does nothing', async () => {
  const { frame, tap } = await open({ action: 'Save', whyOff: 'Not enough credit' });
  const confirm = vi.fn();
  frame.componentInstance.confirm.subscribe(confirm);
  await tap('ion-footer ion-button');
  expect([document.querySelector('.hint')?.textContent, confirm.mock.calls]).toEqual(['Not enough credit', []]);

  frame.componentRef.setInput('whyOff', '');
  await frame.whenStable();
  await tap('ion-footer ion-button');
  expect(confirm).toHaveBeenCalledOnce();
});

test('the arrow leads back: out of the dialog, to the page before, or home when this was the first', async () => {
  const ARROW = 'ion-header ion-button';
  await (await open({}, Object.assign(new DialogRef(), { back }))).tap(ARROW);
  expect([back.mock.calls.length, pop.mock.calls.length]).toEqual([1, 0]);

  TestBed.resetTestingModule();
  vi.useFakeTimers({ toFake: ['Date'] });
  const { tap } = await open({ home: '/tabs/clients' });
  await tap(ARROW);
  await tap(ARROW);
  expect([pop.mock.calls.length, navigateBack.mock.calls], 'a double tap leads one page back').toEqual([1, []]);
  vi.advanceTimersByTime(1000);
  pop.mockResolvedValueOnce(false);
  await tap(ARROW);
  expect(navigateBack).toHaveBeenCalledWith('/tabs/clients');
  vi.useRealTimers();
});

test("the phone's own way out of a dialog keeps what the arrow keeps", async () => {
  const [keep, dialog, modal] = [vi.fn(), new DialogRef(), document.createElement('ion-modal')];
  dialog.attach(modal, () => false);
  await open({ back: keep }, dialog);
  const canDismiss = modal.canDismiss as (data: unknown, role: string) => Promise<boolean>;
  expect(await canDismiss(undefined, 'back'), 'the dialog closes with its result instead').toBe(false);
  expect(keep).toHaveBeenCalledOnce();
});
