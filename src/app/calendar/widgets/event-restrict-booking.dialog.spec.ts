import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { wordsOf } from '../../../testing/words';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { EventRestrictBookingModalComponent } from './event-restrict-booking.dialog';
import { MembershipMultiSelectionComponent } from '../row/restriction-selection.dialog';

const close = vi.fn();
const info = vi.fn<(message: unknown, title: string) => void>();
const openDialog = vi.fn<() => Promise<unknown>>();
const gold = { id: '5', text: 'Gold (has related)', checked: 0, related: 1, related_items: 'Gold 2025' };

function open<C>(component: new () => C, inputs: object) {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: AlertService, useValue: { info } },
      { provide: DialogRef, useValue: Object.assign(new DialogRef(), { close }) },
      { provide: DialogService, useValue: { open: openDialog } },
    ],
  });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const screen = fixture.nativeElement as HTMLElement;
  return {
    screen,
    happens: async (selector: string, event: Event) => {
      await fixture.whenStable();
      screen.querySelector(selector)?.dispatchEvent(event);
      await fixture.whenStable();
    },
  };
}
const change = (detail: object) => new CustomEvent('ionChange', { detail });
const tap = () => new MouseEvent('click', { bubbles: true });

test('what can be booked with is chosen where the rule names it, and kept under every rule', async () => {
  const { screen, happens } = open(EventRestrictBookingModalComponent, {
    rate: 0,
    packageIds: ['3'],
    memberships: [gold],
  });
  await happens('app-switch:nth-of-type(3) ion-toggle', change({ checked: true }));
  expect(wordsOf(screen)).toContain('0 Memberships Selected');
  expect(wordsOf(screen)).not.toContain('Packages Selected');
  expect(screen.querySelectorAll('ion-toggle')[1]).toHaveProperty('disabled', true);

  openDialog.mockResolvedValueOnce({ selectedIds: ['5'], isChanges: true });
  await happens('app-tap-row button', tap());
  expect(wordsOf(screen)).toContain('1 Memberships Selected');
  await happens('ion-toggle', change({ checked: true }));
  expect(wordsOf(screen)).not.toContain('Selected');
  await happens('.foot', tap());
  expect(close).toHaveBeenCalledWith({
    restrict_booking_opts: 'none',
    restrict_booking_package_ids: ['3'],
    restrict_booking_membership_ids: ['5'],
  });
});

test.each([undefined, 'Default'])('%s means that no rule is chosen', async (bookingOpt) => {
  const { screen, happens } = open(EventRestrictBookingModalComponent, { bookingOpt });
  await happens('.none', tap());
  expect(screen.querySelector('ion-toggle')).toHaveProperty('checked', true);
});

test('ticking a membership names the related ones', async () => {
  const { happens } = open(MembershipMultiSelectionComponent, { memberships: [gold] });
  await happens('ion-checkbox', change({ checked: true }));
  await happens('ion-checkbox', change({ checked: false }));
  expect(info).toHaveBeenCalledTimes(1);
  const [message, title] = info.mock.calls[0]!;
  expect(title).toBe('Related Memberships');
  expect(String(message)).toBe(
    'The following related memberships are created from the original <b>Gold</b>. If you select this membership then the client can also use these related memberships to book the class:<br/><br/><b>Gold 2025</b>',
  );
});
