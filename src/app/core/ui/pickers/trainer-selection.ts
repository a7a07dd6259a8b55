/*
 * Fits the general picker to trainers: it narrows the given list, tells the picker how to word and
 * draw a row, and passes the picker's result on to the dialog unchanged. It holds no choice of its
 * own; `selectedIds` is only handed down.
 */
import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '../../feedback/dialog.service';
import { isTrainer, Trainer } from '../../models/account/trainer';
import { User } from '../../models/account/user';
import { Picker, PickerResult, PickerRow } from './picker';

/** Chooses trainers. No choice yet means everybody. As a filter (`isManage`) its back arrow changes nothing. */
@Component({
  selector: 'app-trainer-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Select trainers"
      emptyText="No trainer found"
      moreText="Loading more trainers..."
      isMany
      isAllByDefault
      [isFilter]="isManage()"
      [allLabel]="isShowSelectAll() ? 'All trainers' : undefined"
      [allImage]="ALL_IMAGE"
      [rows]="shown()"
      [look]="look"
      [textOf]="nameOf"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    />
  `,
})
export class TrainerSelectionComponent {
  readonly trainers = input<readonly Trainer[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly isShowSelectAll = input(false);
  readonly isManage = input(false);

  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);
  protected readonly ALL_IMAGE = User.DEFAULT_ALL_USERS_AVATAR;
  /**
   * Whoever `isTrainer` rejects is gone before the picker gets its rows, so "All trainers" cannot
   * take them in. `selectedIds` is not narrowed in the same way.
   */
  protected readonly shown = computed(() => this.trainers().filter(isTrainer));
  protected readonly nameOf = (trainer: Trainer) => trainer.fullName;
  /**
   * A field, like `nameOf`, so the template binds the same function at each check and the picker's
   * input does not change.
   */
  protected readonly look = (trainer: Trainer): PickerRow => ({
    title: trainer.fullName,
    note: trainer.deactiveStr,
    person: {
      photo: trainer.photo,
      first: trainer.first_name,
      last: trainer.last_name,
      color: trainer.avatar_color,
      isStaff: true,
    },
  });
}
