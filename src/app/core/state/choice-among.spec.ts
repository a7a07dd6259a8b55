import { signal } from '@angular/core';
import { expect, test } from 'vitest';
import { choiceAmong } from './choice-among';

test('a choice stays while it is offered, and without one the first is chosen', () => {
  const offered = signal<readonly string[]>([]);
  const choice = choiceAmong(offered);
  const after = (ids: readonly string[]) => {
    offered.set(ids);
    return choice();
  };
  expect([choice(), after(['a', 'b']), after(['c', 'b'])]).toEqual(['', 'a', 'c']);
  choice.set('b');
  expect([after(['d', 'b']), after(['d', 'e'])]).toEqual(['b', 'd']);
});
