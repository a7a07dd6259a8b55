/*
 * Checks that a failed validation gives one toast but marks all broken fields, and that the marks
 * then follow corrections in a live record.
 */
import { TestBed } from '@angular/core/testing';
import { ToastService } from '../../feedback/toast.service';
import { live } from '../../state/live';
import { injectMarks } from './rules';

test('the first broken rule is told, and every field that breaks one is marked', () => {
  const show = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ToastService, useValue: { show } }] });
  // `injectMarks` calls `inject`, which works only inside an injection context.
  const marks = TestBed.runInInjectionContext(() =>
    injectMarks<{ name: string; email: string; note: string }>([
      { field: 'name', isBroken: ({ name }) => !name, message: 'Please enter a name' },
      { field: 'email', isBroken: ({ email }) => !email, message: 'Please enter an email' },
      { field: 'note', isBroken: ({ note }) => !note, message: 'Please enter a note' },
    ]),
  );
  expect(marks.check({ name: 'Mia', email: '', note: '' })).toBe(false);
  expect([...marks.wrong()]).toEqual(['email', 'note']);
  // The broken rule for the note marks its field but stays out of the toast.
  expect(show).toHaveBeenCalledExactlyOnceWith('Please enter an email', 'danger');
  expect(marks.check({ name: 'Mia', email: 'mia@example.com', note: 'x' })).toBe(true);
  expect(marks.wrong().size).toBe(0);

  // A correction clears its mark at once; a new mistake waits for the next check.
  const form = live({ name: 'Mia', email: '', note: '' });
  marks.check(form);
  Object.assign(form, { name: '', email: 'mia@example.com' });
  // The marks are narrowed from the rules that failed at the check. The email now passes and drops
  // out, while the emptied name was valid then and isn't added.
  expect([...marks.wrong()]).toEqual(['note']);
});
