import { TestBed } from '@angular/core/testing';
import { User } from '../../models/account/user';
import { StorageService } from '../../storage/storage.service';
import { PricePipe } from './price.pipe';

test.each([
  [undefined, '$0.00'],
  ['', '$0.00'],
  [1234.5, '$1,234.50'],
  [10.125, '$10.125'],
  [10.0005, '$10.001'],
  ['1,000', '$1,000.00'],
  ['1,234.50 AUD', '$1,234.50'],
  [-5, '$-5.00'],
  [0.3 - 0.1 - 0.2, '$0.00'],
])('the price %s reads %s', (value, text) => {
  TestBed.inject(StorageService).setUser(new User({ currency_sign: '$' }));
  expect(TestBed.runInInjectionContext(() => new PricePipe()).transform(value)).toBe(text);
});
