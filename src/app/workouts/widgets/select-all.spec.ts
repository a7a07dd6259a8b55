import { selectAll } from './select-all';

it('leaves the number selected by the tap that brings the focus; the next tap sets the cursor', () => {
  const field = Object.assign(document.createElement('input'), { value: '60' });
  const liftFinger = () => {
    // As Safari does.
    if (field.dispatchEvent(new Event('mouseup', { cancelable: true }))) field.setSelectionRange(1, 1);
    return [field.selectionStart, field.selectionEnd];
  };
  selectAll(field);
  expect(liftFinger()).toEqual([0, 2]);
  expect(liftFinger()).toEqual([1, 1]);
});
