/*
 * Renders the dialog with three clients and a stubbed close, then checks the order of the rows,
 * the payment texts and the ids handed back. The user is put into storage before the component is
 * created, since the user's permissions decide whether amounts are shown.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { wordsOf } from '../../../testing/words';
import { DialogRef } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { StorageService } from '#core/storage/storage.service';
import { EventUnreconcileComponent } from './event-unreconcile.dialog';

/**
 * Empty package and membership ids make a client count as charged, so the amounts are shown unless
 * prices are hidden.
 */
const client = { client_package_id: '', client_membership_id: '', charged: '20.00', payment_amount: '5.00' };
/**
 * Listed in the opposite order to the one expected on screen. Ben's id is a number, which checks
 * that the result holds text.
 */
const info = {
  event_type: 'class',
  reconcile_events_clients: [
    { ...client, event_client_id: '1', firstlast: 'Ana', attendance: 'cancelled' },
    { ...client, event_client_id: 2, firstlast: 'Ben', attendance: 'missed', client_package_id: '7' },
    { ...client, event_client_id: '3', firstlast: 'Cleo', attendance: 'attended', is_multibooking_payment: 1 },
  ],
  package_note: '10 classes',
  membership_note: '',
};

function open(user: object) {
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: DialogRef, useValue: Object.assign(new DialogRef(), { close }) }],
  });
  TestBed.inject(StorageService).setUser(new User({ currency_sign: '$', ...user }));
  const fixture = TestBed.createComponent(EventUnreconcileComponent);
  fixture.componentRef.setInput('info', info);
  fixture.detectChanges();
  return { screen: fixture.nativeElement as HTMLElement, close };
}

test('clients who attended come first, and all get their charge or credit back unless it is switched off', () => {
  const { screen, close } = open({});
  // The first toggle belongs to Cleo, as attended is sorted to the top.
  const [first] = screen.querySelectorAll('ion-toggle');
  expect([...screen.querySelectorAll('.client')].map(wordsOf)).toEqual([
    'Cleo (attended) charged $20.00 + payment added $5.00',
    'Ben (missed) (package)',
    'Ana (cancelled) charged $20.00 + payment added $5.00',
  ]);
  first?.dispatchEvent(new CustomEvent('ionChange', { detail: { checked: false } }));
  screen.querySelector<HTMLElement>('.foot')?.click();
  // Switching Cleo off removes '3', and the others keep the order of the rows: Ben, then Ana.
  expect(close).toHaveBeenCalledWith(['2', '1']);
});

test('staff who may not see prices read no amounts', () => {
  // The package label stays, because it names no amount.
  const { screen } = open({ trainer_id: '7', trainer_permissions: { HIDE_BOOKING_PRICES: 1 } });
  expect([...screen.querySelectorAll('.client')].map(wordsOf)).toEqual([
    'Cleo (attended)',
    'Ben (missed) (package)',
    'Ana (cancelled)',
  ]);
});
