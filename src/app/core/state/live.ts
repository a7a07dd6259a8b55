import { signal } from '@angular/core';

/**
 * Puts a signal behind every field of a record: plain reads and writes, and every screen that reads it follows.
 * Call it on the finished object (in a base class the subclass's fields would be missing), and replace the lists and
 * maps inside instead of changing them in place.
 */
export function live<T extends object>(record: T): T {
  for (const key of Object.keys(record) as (keyof T)[]) {
    const value = record[key];
    const cell = signal(value?.constructor === Object ? live({ ...value }) : value);
    Object.defineProperty(record, key, {
      get: cell,
      set: (next) => cell.set(next),
      enumerable: true,
      configurable: true,
    });
  }
  return record;
}
