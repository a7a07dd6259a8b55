import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { AlertService } from './alert.service';

let role: string | undefined;
const create = vi.fn((_: { header: string; message: { value: string }; buttons: { text: string }[] }) =>
  Promise.resolve(
    Object.assign(document.createElement('div'), {
      present: () => Promise.resolve(),
      dismiss: () => Promise.resolve(true),
      onDidDismiss: () => Promise.resolve({ role, data: { values: { entry: 'typed' } } }),
    }),
  ),
);

function open(answer?: string) {
  role = answer;
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: AlertController, useValue: { create } }],
  });
  return TestBed.inject(AlertService);
}

test.each([
  ['yes', true, 'typed'],
  ['no', false, undefined],
  ['cancel', undefined, undefined],
  ['backdrop', undefined, undefined],
  ['left', undefined, undefined],
])('a dialog closed by "%s"', async (closedBy, answer, entry) => {
  const alert = open(closedBy);
  expect([await alert.confirm(), await alert.prompt({}), await alert.input({}, {})]).toEqual([answer, answer, entry]);
});

test('a question has its usual words, and shows names as they are typed', async () => {
  await open().confirm({ message: 'Remove <b>Mia</b>?', yes: 'Remove' });
  const [options] = create.mock.lastCall!;
  expect(options.header).toBe('Confirmation');
  expect(options.message.value).toBe('Remove &lt;b&gt;Mia&lt;/b&gt;?');
  expect(options.buttons.map(({ text }) => text)).toEqual(['No', 'Remove', '']);
});
