import { DestroyRef, inject } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, formatDate } from '#core/format/dates';
import { Client } from '#core/models/clients/client';
import { OnsiteCheckInMethod } from '#core/models/clients/onsite-check-in-record';
import { wait } from '#core/base/wait';
import { UserService } from '#session/data/user.service';
import { KioskCheckedInComponent } from './kiosk-checked-in.dialog';

enum KioskSound {
  SUCCESS = 'assets/sound/success.wav',
  DENIED = 'assets/sound/denied.wav',
}

const PAUSE_AFTER_REFUSAL = 3000;

/** A browser stays silent until its page was first tapped. */
const play = (sound: KioskSound) => void new Audio(sound).play().catch(() => undefined);

/** Checks in whoever showed a code. Whatever happens, it resolves when the next code may be scanned. */
export function injectCheckIn(): (code: string) => Promise<void> {
  const clientService = inject(ClientService);
  const destroyRef = inject(DestroyRef);
  const dialogs = inject(DialogService);
  const run = injectRun();
  const userService = inject(UserService);

  return async (code) => {
    const now = businessNow();
    const date = formatDate(now, DATE_TIME_PATTERN);
    let client: Client | undefined;
    const isAccepted = await run({
      send: () =>
        userService.saveOnsiteCheckInRecord({ id: 0, client_id: code, date, method: OnsiteCheckInMethod.CLIENT }),
      expect: 'present',
      done: null,
      refused: (error) => error || 'Something went wrong. Please try again',
      // Not `once`: its question would stand in the way of whoever comes next.
      lost: MAY_BE_DONE,
      then: async () => {
        await clientService.refreshStorage();
        client = clientService.getById(await clientService.getAll(), code);
      },
    });
    if (destroyRef.destroyed) return;
    play(isAccepted ? KioskSound.SUCCESS : KioskSound.DENIED);
    if (!isAccepted) return void (await wait(PAUSE_AFTER_REFUSAL));
    await dialogs.open(
      KioskCheckedInComponent,
      { client, date: formatDate(now, 'dd MMM yyyy, h:mm a') },
      { shape: 'popup' },
    );
  };
}
