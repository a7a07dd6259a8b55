/*
 * Tests the list of rooms and the dialog that adds or renames one, through what is on screen and
 * which requests are made. A shared open function resets the page, replaces the dialogs and the
 * confirmation, and serves the answers that a test passes in. Results are polled for, since they
 * appear only after the served answers have arrived.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { serve } from '../../../testing/service';
import { notice, wordsOf } from '../../../testing/words';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { ManageRoomComponent } from '../widgets/manage-room.dialog';
import { UpdateRoomComponent } from './update-room.dialog';

/**
 * Shared by all tests here, so the calls are cleared at each opening.
 */
const close = vi.fn();
const openDialog = vi.fn<() => Promise<unknown>>();
const [studio, hall] = [
  { id: '1', name: 'Studio' },
  { id: '2', name: 'Hall' },
];

async function open(
  component: typeof ManageRoomComponent | typeof UpdateRoomComponent,
  inputs: object,
  answers: object,
) {
  // Without these two resets, calls or texts left by an earlier test could satisfy the next one.
  vi.clearAllMocks();
  document.body.replaceChildren();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: AlertService, useValue: { confirm: () => Promise.resolve(true) } },
      { provide: DialogRef, useValue: Object.assign(new DialogRef(), { close }) },
      { provide: DialogService, useValue: { open: openDialog } },
    ],
  });
  const asked = serve(answers as Record<string, unknown>);
  const fixture = TestBed.createComponent<ManageRoomComponent | UpdateRoomComponent>(component);
  // Inputs go in before the first wait, so the component starts with them. An empty object leaves
  // its defaults in place.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const screen = fixture.nativeElement as HTMLElement;
  return {
    screen,
    asked,
    click: (selector: string) => screen.querySelector<HTMLElement>(selector)?.click(),
    rooms: () => [...screen.querySelectorAll('ion-item')].map(wordsOf),
  };
}

// A refused removal reloads the list too, so both cases end with the served list, which holds only
// the hall.
test.each([
  ['removed', { success: 1 }, 'Room successfully removed'],
  ['still in use', Response.json({ error: 'In use' }), 'Cannot remove room'],
])('a room that is %s: the list is loaded again', async (_, answer, told) => {
  const { asked, click, rooms } = await open(
    ManageRoomComponent,
    { rooms: [studio, hall] },
    { event_room: answer, event_rooms: [hall] },
  );
  // Rooms passed in are shown without a request.
  expect([rooms(), asked]).toEqual([['Studio', 'Hall'], []]);
  click('ion-item ion-button');
  await expect.poll(() => [rooms(), notice()]).toEqual([['Hall'], told]);
  // The first request is the removal, with the id of the first row.
  expect(asked[0]).toMatchObject({ path: '/hapi/data/delete/event_room/', body: { delete_id: '1' } });
});

test('rooms that did not load are not called none', async () => {
  // No rooms are passed in, so the component has to load them, and the served answer is a 503.
  const { screen } = await open(ManageRoomComponent, {}, { event_rooms: new Response('', { status: 503 }) });
  await expect.poll(() => wordsOf(screen)).toContain('Try again');
  expect(wordsOf(screen)).not.toContain('No rooms yet');
});

// Columns are the test name, the room passed in, the name typed, the rooms expected in the
// requests, and the message. A new room is sent without an id, a renamed one with its id.
test.each([
  ['a new room', undefined, 'Sauna', [{ name: 'Sauna' }], 'Room has been updated!'],
  ['another name', studio, 'Sauna', [{ id: '1', name: 'Sauna' }], 'Room has been updated!'],
  ['no name', studio, '', [], 'Please enter name'],
])('%s', async (_, room, name, saved, told) => {
  const { asked, click, screen } = await open(UpdateRoomComponent, { room }, { event_room: { success: 1 } });
  const field = screen.querySelector('input')!;
  field.value = name;
  // Setting the value from code fires no event, so the input event is sent by hand.
  field.dispatchEvent(new Event('input'));
  click('.foot');
  // The dialog closes with true after a save, and stays open when the name is missing.
  await expect.poll(() => [notice(), close.mock.calls]).toEqual([told, saved.length ? [[true]] : []]);
  expect(asked.map(({ body }) => body['event_room'])).toEqual(saved);
});
