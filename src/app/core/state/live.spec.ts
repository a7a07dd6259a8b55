import { computed } from '@angular/core';
import { live } from './live';

class Person {
  name = 'Mia';
  address = { city: 'Perth' };
  children: readonly string[] = [];

  get label() {
    return `${this.name}, ${this.address.city}, ${this.children.length}`;
  }
}

test('what is worked out from a live record follows its fields, those of a record inside too', () => {
  const person = live(new Person());
  const label = computed(() => person.label);
  expect(label()).toBe('Mia, Perth, 0');
  person.name = 'Noah';
  person.address.city = 'Hobart';
  person.children = ['Ava'];
  expect(label()).toBe('Noah, Hobart, 1');
});

test('a live record is copied, compared and sent like a plain one', () => {
  const person = live(new Person());
  const plain = { name: 'Mia', address: { city: 'Perth' }, children: [] };
  expect([Object.assign({}, person), structuredClone(person), JSON.parse(JSON.stringify(person))]).toEqual([
    plain,
    plain,
    plain,
  ]);
  const copy = Object.assign({}, person);
  person.name = 'Noah';
  expect(copy.name).toBe('Mia');
});
