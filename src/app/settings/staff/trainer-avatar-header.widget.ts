/*
 * Shows the head of the staff form and saves status and photo changes on its own, apart from the
 * form's save. Names and colour are read from the live `form`, into which the colour picker writes
 * directly. `photo` and `status` start from `member` but can be set here, so the view changes
 * before the parent hands in a new record. After a successful save `change` emits an altered copy
 * of the member, and the parent has to pass it back in through `member`.
 */
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { PersonHeader } from '#clients/widgets/person-header.widget';
import { StatusSelect } from '#clients/widgets/status-select.widget';
import { FileService } from '#core/ui/pickers/file.service';
import { isSameId } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { injectRun } from '#core/feedback/run';
import { PhotoAction } from '#core/models/account/photo-action';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { ColorPickerComponent } from '#core/ui/form/color-picker';
import { Field } from '#core/ui/form/field';
import { OwnUserService } from '#session/data/own-user.service';
import { StaffForm } from './staff-form';

/**
 * Shared with the details page, which shows the same text when its own calls fail.
 */
export const STAFF_ERROR = 'An error occurred. Please try again';

const { ACTIVE_STATUS, DEACTIVATE_STATUS } = Client;

/**
 * The ids are the values that `onSaveStatus` receives and compares with `DEACTIVATE_STATUS`.
 */
const STATUSES = [
  { id: ACTIVE_STATUS, name: 'Active', color: 'var(--success)' },
  { id: DEACTIVATE_STATUS, name: 'Deactivated', color: 'var(--danger)' },
];

const DEACTIVATE = {
  header: 'Deactivate Staff',
  message:
    "Are you sure you want to deactivate/suspend this Staff's account? Their history will be kept and you can reactivate their account at any time.",
};
const REACTIVATE = { header: 'Reactivate Staff', message: 'Are you sure you want to reactivate this Staff?' };

/** A staff member's photo, colour, name and status. Photo and status are saved at once, the colour with the form. */
@Component({
  selector: 'app-trainer-avatar-header',
  imports: [ColorPickerComponent, Field, IonButton, PersonHeader, PlainPipe, StatusSelect],
  template: `
    @let staff = form();
    <app-person-header
      [person]="{
        photo: photo(),
        first: staff.first_name,
        last: staff.last_name,
        color: staff.avatar_color,
        isStaff: true,
      }"
      (changePhoto)="openAvatarAction()"
    >
      <h2>{{ staff.first_name | plain }} {{ staff.last_name | plain }}</h2>
      @if (!member()?.is_owner) {
        <div class="inline">
          <app-field label="Status" isLabelHidden>
            <app-status-select [options]="STATUSES" [status]="status()" [save]="onSaveStatus" [disabled]="!member()" />
          </app-field>
          @if (!photo()) {
            <button
              type="button"
              class="icon-button"
              aria-label="Avatar color"
              [attr.aria-expanded]="showColorPicker()"
              (click)="displayColorPicker()"
            >
              <i [style.background-color]="staff.avatar_color"></i>
            </button>
          }
        </div>
        @if (showColorPicker() && !photo()) {
          <app-color-picker
            label="Avatar color"
            (colorChange)="staff.avatar_color = $event"
            (close)="displayColorPicker()"
          />
          <ion-button fill="clear" (click)="displayColorPicker()">Close</ion-button>
        }
      }
    </app-person-header>
  `,
  styles: `
    /* The ground of the tabs below it. */
    :host {
      display: block;
      background: var(--surface);
    }

    h2 {
      margin: var(--space-2) 0 var(--space-1);
      font-size: var(--text-xl);
      font-weight: 700;
    }

    app-field {
      padding: 0;
    }

    i {
      width: 24px;
      height: 24px;
      border: 1px solid var(--line-strong);
      border-radius: 50%;
    }
  `,
})
export class TrainerAvatarHeaderComponent {
  /** A live record. */
  readonly form = input.required<StaffForm>();
  /** None while the member is new. */
  readonly member = input<Trainer>();
  /**
   * Emits only after a save has succeeded, with a new `Trainer` and not the one that came in.
   * Named to pair with `member` for two-way binding.
   */
  readonly memberChange = output<Trainer>();
  /** A picture for a member who has no id yet; empty when it is taken back. */
  readonly setFileUri = output<string>();

  private readonly fileService = inject(FileService);
  private readonly ownUser = inject(OwnUserService);
  private readonly state = inject(StateService);
  private readonly trainerService = inject(TrainerService);
  private readonly run = injectRun();

  protected readonly STATUSES = STATUSES;
  protected readonly showColorPicker = signal(false);
  /**
   * Follows the member's photo, yet `onAvatarChange` can overwrite it. A new member has no record
   * to hold a picture, so the preview lives only here; the next change of `member` replaces it.
   */
  protected readonly photo = linkedSignal(() => this.member()?.photo ?? '');
  /**
   * Without a member this is the active status, while the select stays disabled.
   */
  protected readonly status = linkedSignal<string>(() =>
    this.member()?.is_deactivated ? DEACTIVATE_STATUS : ACTIVE_STATUS,
  );
  /**
   * Whether the signed-in user is looking at their own record. A user without a `trainer_id` is
   * matched to the owner's record instead.
   */
  private readonly isSelf = computed(() => {
    const { trainer_id } = this.state.globalState.user;
    return trainer_id ? isSameId(trainer_id, this.member()?.id) : !!this.member()?.is_owner;
  });

  /**
   * An arrow property, since the template passes it to the status select as a value and `this`
   * must stay bound. The select gets back what `run` returns.
   */
  protected readonly onSaveStatus = (status: string) => {
    const is_deactivated = status === DEACTIVATE_STATUS;
    return this.run({
      ask: is_deactivated ? DEACTIVATE : REACTIVATE,
      // The member is there whenever this runs, because the select is disabled without one. The
      // flag goes out as 1 to deactivate and 0 to reactivate.
      send: () => this.trainerService.deactivateTrainer(this.member()!.id, is_deactivated ? 1 : 0),
      expect: 'success',
      done: `Staff has been ${is_deactivated ? 'deactivated' : 'activated'}`,
      refused: STAFF_ERROR,
      lost: STAFF_ERROR,
      stale: () => void this.trainerService.refreshStorage(),
      // The local status is set first, then the parent is told. Neither happens if the question is
      // declined or the call fails, so the old status stays.
      then: () => {
        this.status.set(status);
        this.change({ is_deactivated });
      },
    });
  };

  /**
   * Toggles, so the colour button, the "Close" button and the picker's own close event can all
   * share it.
   */
  protected displayColorPicker(): void {
    this.showColorPicker.update((isShown) => !isShown);
  }

  /**
   * Two ways lead out of the sheet: a photo that is shown and perhaps saved goes to
   * `onAvatarChange`, while a picture's address goes up through `setFileUri`. The id is undefined
   * for a new member, who has nothing to attach a photo to yet.
   */
  protected openAvatarAction(): void {
    void this.fileService.openAvatarActionSheet(
      this.photo(),
      PhotoAction.SET_TRAINER_PROFILE_AVATAR,
      (photo, isSaved) => this.onAvatarChange(photo ?? '', isSaved),
      this.member()?.id,
      (address) => this.setFileUri.emit(address),
    );
  }

  /**
   * A missing photo arrives here as an empty string, which clears the picture and brings back the
   * colour button.
   */
  private onAvatarChange(photo: string, isSaved: boolean): void {
    this.photo.set(photo);
    // An unsaved photo is only a preview; emitting it would make the parent's record claim what
    // the server does not have.
    if (!isSaved) return;
    this.change({ photo });
    // The signed-in user's own data holds the photo separately, so it has to be told when they
    // change their own picture.
    if (this.isSelf()) void this.ownUser.saved({ photo });
  }

  /**
   * Builds a new object because a signal compares by reference: altering the current member in
   * place would notify nobody.
   */
  private change(changes: Partial<Trainer>): void {
    this.memberChange.emit(Object.assign(new Trainer(this.member()), changes));
  }
}
