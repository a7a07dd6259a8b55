import { TestBed } from '@angular/core/testing';
import { User } from '../../models/account/user';
import { AvatarRandomComponent } from './avatar';

function draw(inputs: object) {
  const avatar = TestBed.createComponent(AvatarRandomComponent);
  for (const [name, value] of Object.entries(inputs)) avatar.componentRef.setInput(name, value);
  avatar.detectChanges();
  return { avatar, screen: avatar.nativeElement as HTMLElement };
}

test.each([
  ['a trainer', { first: 'Anna', last: 'Lee' }, 'AL', '#EAC94C'],
  ['a client', { first: 'Anna', last: 'Lee', isClient: true }, 'AL', '#838c9e'],
  ['a last name alone', { first: '', last: 'Lee' }, 'LL', '#EAC94C'],
  ['a first name alone', { first: 'Anna', last: null }, 'A', '#EAC94C'],
  ['nobody', {}, '?', '#EAC94C'],
  ['no trainer', { first: 'No trainer assigned' }, '?', '#676b75'],
  ['a colour of their own', { first: 'Anna', last: 'Lee', isClient: true, color: '#112233' }, 'AL', '#112233'],
])('%s has initials on a disc', (_, inputs, initials, color) => {
  const disc = draw(inputs).screen.querySelector('span')!;
  const { style } = document.createElement('i');
  style.background = color;
  expect([disc.textContent, disc.style.background]).toEqual([initials, style.background]);
});

test.each([
  [undefined, 'rgb(255, 255, 255)'],
  ['#7956EC', 'rgb(255, 255, 255)'],
  ['#2f7fd8', 'rgb(0, 0, 0)'],
  ['#fe0', 'rgb(0, 0, 0)'],
  ['navy', 'rgb(255, 255, 255)'],
])('initials on %s are written in %s', (color, ink) => {
  expect(draw({ first: 'Anna', color }).screen.querySelector('span')!.style.color).toBe(ink);
});

test('a photo that does not load gives way to the initials, until there is another one', () => {
  const { avatar, screen } = draw({ src: 'https://korvane.test/old.jpg', first: 'Anna', last: 'Lee' });
  expect(screen.textContent?.trim()).toBe('');
  screen.querySelector('img')?.dispatchEvent(new Event('error'));
  avatar.detectChanges();
  expect(screen.textContent?.trim()).toBe('AL');

  avatar.componentRef.setInput('src', 'https://korvane.test/new.jpg');
  avatar.detectChanges();
  expect(screen.querySelector('img')?.src).toBe('https://korvane.test/new.jpg');
  expect(screen.querySelector('img')?.src).not.toContain(User.DEFAULT_AVATAR);
});
