/*
 * Checks that the device name is made from two random numbers and afterwards read from storage.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceService } from './device.service';

it('names the device once, by a letter and a number', () => {
  localStorage.clear();
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((numbers) => {
    // 36 % 26 is 10, hence K; the second number modulo 1,000,000,000 leaves 40718812.
    (numbers as Uint32Array).set([36, 4_040_718_812]);
    return numbers;
  });
  const device = TestBed.inject(DeviceService);
  expect(device.getUniqueID()).toBe('K40718812');
  vi.restoreAllMocks();
  expect(device.getUniqueID()).toBe('K40718812');
});
