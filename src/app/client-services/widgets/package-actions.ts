import { inject } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { injectRun, MAY_BE_DONE, Step } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { ClientPackage } from '#core/models/services/client-package';
import { ApiActionResult } from '#core/models/api-reply';
import { DateDialog } from '#core/ui/form/date.dialog';
import { PackageService } from '#services/data/package.service';
import { ListMode } from '../data/changes';
import { EXPIRY_MESSAGE, isAfterToday } from '../data/package-rules';

// prettier-ignore
const NOT_COLLECTED = html`You have chosen to automatically renew this package when it runs out, but please be aware that when the package is renewed <strong>it will NOT automatically collect the payment owed for it</strong>`;

/** The changes that a package card makes itself. `refresh` is told which list each one touched. */
export function injectPackageActions(refresh: (mode: ListMode) => void) {
  const alert = inject(AlertService);
  const dialogs = inject(DialogService);
  const packageService = inject(PackageService);
  const run = injectRun();

  const change = (mode: ListMode, step: Omit<Step<ApiActionResult>, 'expect'>) =>
    run({
      ...step,
      expect: 'success',
      lost: MAY_BE_DONE,
      changes: ['holdings', 'money'],
      stale: () => refresh(mode),
    });

  return {
    changeCredits({ id }: ClientPackage, count: number, isClass: boolean) {
      const kind = isClass ? 'class' : 'session';
      return change('active', {
        ask: {
          header: `Change ${kind} left count`,
          message: `Are you sure you want to change number of ${kind} for this package?`,
        },
        send: () => packageService.saveCredit(id, count, isClass),
        done: `Package has been successfully changed number of ${kind}`,
        refused: `Unable to change number of ${kind}`,
      });
    },

    async changeExpiry(held: ClientPackage, isEdit: boolean): Promise<void> {
      await dialogs.open(DateDialog, {
        title: isEdit ? 'Change expiry date' : 'Set expiry date',
        label: 'Expiry date',
        date: held.expiry_date,
        validate: (day: string) => !isAfterToday(day) && EXPIRY_MESSAGE,
        save: (expiry_date: string) =>
          change('active', {
            send: () => packageService.saveExpiryDate({ id: held.id, expiry_date }),
            done: isEdit ? 'Package has been changed expiry date' : 'Package has been added expiry date',
            refused: isEdit ? 'Unable to change expiry date' : 'Unable to set expiry date',
          }),
      });
    },

    async switchRenewal({ id, renew: wasOn }: ClientPackage, client?: Client): Promise<void> {
      let isCollected: boolean | undefined;
      if (!wasOn && client?.force_clientpay_type) {
        const message = 'Also collect the payment due from their card, upon package renewal?';
        isCollected = await alert.prompt({ header: 'Confirmation', message });
        if (isCollected === undefined) return;
      } else if (!wasOn && !(await alert.confirm({ message: NOT_COLLECTED, no: 'Go back', yes: 'Okay' }))) return;
      await change('active', {
        send: () => packageService.saveRenew({ id, renew: !wasOn }, isCollected),
        done: wasOn ? 'Package has been removed auto renew' : 'Package has been set auto renew',
        refused: wasOn ? 'Unable to remove auto renew' : 'Unable to set auto renew',
      });
    },

    delete({ id }: ClientPackage, client?: Client) {
      // prettier-ignore
      const message = html`Are you sure you want to remove this package for ${client?.first} ${client?.last}?<br/> <strong>Warning: This will also remove all of the past related charges for this package</strong>`;
      return change('history', {
        removes: true,
        ask: { header: 'Remove package', message },
        send: () => packageService.deleteClientPackage(id),
        done: 'Package successfully removed',
        refused: 'Unable to delete this package',
      });
    },

    restore({ id }: ClientPackage, client?: Client) {
      // prettier-ignore
      const message = html`Are you sure you want to restore this Package for ${client?.first} ${client?.last} and move to 'Active' tab?`;
      return change('all_mode', {
        ask: { header: 'Restore package', message },
        send: () => packageService.restoreClientPackage(id),
        done: 'Package has been successfully restored',
        refused: 'Unable to restore this package',
      });
    },
  };
}
