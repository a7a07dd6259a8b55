import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { isNull, toBit } from '#core/format/checks';
import { formatDay, toDay } from '#core/format/day';
import { Event } from '#core/models/calendar/event';
import { ClientPackage } from '#core/models/services/client-package';
import { injectDraft } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks, required } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { PackageService } from '#services/data/package.service';
import { EXPIRY_MESSAGE, isAfterToday } from '../data/package-rules';
import { sharedIds } from '../data/sharing';
import { HoldingMark } from './holding-mark.widget';
import { HoldingPeople, trainerChoice, trainerField } from './holding-people.widget';

const KINDS = [
  { label: 'Sessions', unlimited: 'sessionUnlimited', count: 'count_sessions' },
  { label: 'Classes', unlimited: 'classUnlimited', count: 'count_classes' },
] as const;

function formOf(held: ClientPackage) {
  const form = {
    trainerId: trainerChoice(held.assigned_by_trainer_id),
    sharedWith: sharedIds(held.share_with),
    name: held.name,
    package_description: held.package_description ?? '',
    sessionUnlimited: held.sessionUnlimited,
    count_sessions: held.count_sessions as number | null,
    classUnlimited: held.classUnlimited,
    count_classes: held.count_classes as number | null,
    isAllowExpiry: !!held.expiry_date,
    expiry_date: toDay(held.expiry_date),
  };
  return { ...form, renew: held.renew && !isRenewalLocked(form) };
}

type Form = ReturnType<typeof formOf>;

/** Only a package that runs out of credits can be renewed. */
const isRenewalLocked = (form: Record<'sessionUnlimited' | 'classUnlimited' | 'isAllowExpiry', boolean>) =>
  form.sessionUnlimited || form.classUnlimited || form.isAllowExpiry;
const hasNoCounts = (form: Form) => KINDS.every(({ unlimited, count }) => !form[unlimited] && isNull(form[count]));

@Component({
  selector: 'app-package-edit-component',
  imports: [
    Card,
    DateControlComponent,
    Field,
    Frame,
    HoldingMark,
    HoldingPeople,
    IonButton,
    IonIcon,
    NumberControlComponent,
    Switch,
    TextDirective,
  ],
  templateUrl: './package-edit.dialog.html',
})
export class PackageEditComponent {
  readonly package = input.required<ClientPackage>();
  /** The list that it stands in. */
  readonly packages = input.required<ListState<ClientPackage>>();
  readonly dialog = inject<DialogRef<{ readonly isChanges: true; readonly isCancel?: true }>>(DialogRef);

  private readonly packageService = inject(PackageService);

  protected readonly KINDS = KINDS;
  protected readonly draft = injectDraft({
    first: () => formOf(this.package()),
    load: async () => formOf(await this.packages().renew(this.package())),
  });
  protected readonly assignDate = computed(() => `Assigned ${formatDay(this.package().created, 'd MMMM yyyy')}`);
  protected readonly isDisableRenew = computed(() => isRenewalLocked(this.draft.record()));
  protected readonly isDescribing = signal(false);
  protected readonly marks = injectMarks<Form>([
    required('name'),
    ...KINDS.map(({ count }) => required(count, hasNoCounts)),
    {
      field: 'expiry_date',
      // A date that has passed may stay, so that the rest can still be edited.
      isBroken: ({ isAllowExpiry, expiry_date: day }) =>
        isAllowExpiry && !isAfterToday(day) && (!day || day !== this.draft.slice.setting.expiry_date),
      message: EXPIRY_MESSAGE,
    },
  ]);

  protected setUnlimited({ unlimited, count }: (typeof KINDS)[number], isOn: boolean): void {
    const form = this.draft.record();
    form[unlimited] = isOn;
    if (isOn) form.renew = false;
    else form[count] = 0;
  }

  protected setExpiry(isOn: boolean): void {
    const form = this.draft.record();
    form.isAllowExpiry = isOn;
    if (isOn) form.renew = false;
  }

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      send: (form) =>
        this.packageService.updateForClient({
          id: this.package().id,
          package_name: form.name,
          package_description: form.package_description,
          count_sessions: form.sessionUnlimited ? Event.UNLIMITED_VALUE : form.count_sessions,
          count_classes: form.classUnlimited ? Event.UNLIMITED_VALUE : form.count_classes,
          expiry_date: form.isAllowExpiry ? form.expiry_date : null,
          renew: toBit(form.renew),
          share_with: form.sharedWith.length ? form.sharedWith : null,
          ...trainerField(form.trainerId),
        }),
      expect: 'success',
      done: 'Package has been changed',
      refused: 'Unable to change package',
      changes: ['holdings', 'money'],
      next: () => this.dialog.close({ isChanges: true }),
    });
  }

  protected async onCancel(): Promise<void> {
    if (await this.packageService.onCancel(this.package())) this.dialog.close({ isChanges: true, isCancel: true });
  }
}
