import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { provideIonicAngular } from '@ionic/angular/provide';
import { PushService } from './push.service';

it.each([
  ['a phone that never registers, though not for ever', true, 5000],
  ['no browser', false, 0],
])('a sign-in waits for %s', async (_device, isPhone, milliseconds) => {
  vi.useFakeTimers();
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  vi.spyOn(PushService.prototype as unknown as { register(): Promise<void> }, 'register').mockReturnValue(
    new Promise(() => undefined),
  );
  TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
  const signIn = vi.fn();
  const start = Date.now();
  void TestBed.inject(PushService)
    .onInit()
    .then((id) => signIn(id, Date.now() - start));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(signIn).toHaveBeenCalledExactlyOnceWith(undefined, milliseconds);
  vi.useRealTimers();
  vi.restoreAllMocks();
});
