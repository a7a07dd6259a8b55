/*
 * Loads a staff member into a draft, or starts an empty one, and saves, removes or invites that
 * member. The route's id decides the mode once, when the page is created: "create" leaves `id`
 * undefined. `patchTrainerInfo` fills `member` and the draft together, and `onSave` checks the
 * draft before sending it through `staffPayload`. A picture for a new member waits in `fileUri`
 * until the save has returned an id. The owner's "Is a trainer" switch bypasses the draft and is
 * saved at once by `saveOwner`.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { FileService } from '#core/ui/pickers/file.service';
import { isSameId } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { PhotoAction } from '#core/models/account/photo-action';
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { Refused } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Loaded } from '#core/ui/lists/loaded';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { UserService } from '#session/data/user.service';
import { informationRows } from './information-rows';
import { PayRates } from './pay-rates.widget';
import { IS_TRAINER_TOOLTIP, PERMISSION_ROWS } from './permission-rows';
import { STAFF_RULES, StaffForm, staffForm, staffPayload } from './staff-form';
import { STAFF_ERROR, TrainerAvatarHeaderComponent } from './trainer-avatar-header.widget';

const { text, toggle } = rowsFor<StaffForm>();

/**
 * The keys are the values of `activatedTab`; `onSave` returns to `information` by its key, so
 * renaming it means changing both.
 */
const TABS = [
  { key: 'information', title: 'Information' },
  { key: 'permission', title: 'Permissions' },
  {
    key: 'payRates',
    title: 'Pay Rates',
    tooltip: 'Choose how you would like to pay this staff member by setting their default rates',
  },
];

/**
 * The message is tagged with `html` because part of it is bold.
 */
const REMOVAL = {
  header: 'Permanently remove staff',
  message: html`If you remove this trainer account, any existing records assigned to them will become unassigned. This
    may affect your historic reporting, therefore
    <b>it's recommended to 'Deactivate' the trainer's account instead</b> so that you can retain all previous history
    related to the trainer. Are you sure you want to proceed?`,
  no: 'No, go back',
  yes: 'Permanently remove',
};

/** Creates or edits a staff member. Of the owner only the photo and "Is a trainer" can be changed here. */
@Component({
  selector: 'app-trainer-details',
  imports: [
    Field,
    Frame,
    IonButton,
    IonIcon,
    Loaded,
    PayRates,
    SettingRows,
    Slot,
    TabStrip,
    TextDirective,
    TrainerAvatarHeaderComponent,
  ],
  templateUrl: './trainer-details.page.html',
})
export class TrainerDetailsPage {
  private readonly fileService = inject(FileService);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly trainerService = inject(TrainerService);
  private readonly userService = inject(UserService);
  private readonly run = injectRun();
  /**
   * A snapshot, so a later change of the route's parameter would not reach this instance. A route
   * without an id counts as "create".
   */
  private readonly parameter = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? 'create';

  protected readonly id = this.parameter === 'create' ? undefined : this.parameter;
  /**
   * The record as stored, next to the draft that is being edited. Stays undefined for a new
   * member.
   */
  protected readonly member = signal<Trainer | undefined>(undefined);
  protected readonly fileUri = signal('');
  protected readonly activatedTab = signal('information');
  protected readonly draft = injectDraft({ load: () => this.patchTrainerInfo() });
  protected readonly marks = injectMarks(STAFF_RULES);
  /**
   * Holds the owner's switch apart from the form, so that it can be flipped before the save and
   * back after a failure. Loading the member again resets it to what is stored; until then the
   * empty object stands for no member.
   */
  private readonly isOwnerTrainer = linkedSignal(() => isTrainer(this.member() ?? {}));

  protected readonly TABS = TABS;
  protected readonly permissionRows = PERMISSION_ROWS;
  /**
   * Rebuilt when `member` changes, for instance after the header has emitted a new status.
   */
  protected readonly informationRows = computed(() =>
    informationRows(this.member(), () => this.onSendActivationEmail()),
  );
  /**
   * The names are shown but permanently off. The switch reads `isOwnerTrainer` and ignores the
   * form it is given, since its change never becomes part of the draft.
   */
  protected readonly ownerRows = [
    text('first_name', 'First name', { isRequired: true, off: () => true }),
    text('last_name', 'Last name', { isRequired: true, off: () => true }),
    toggle({ get: this.isOwnerTrainer, set: (_, isOn) => void this.saveOwner(isOn) }, 'Is a trainer', {
      tooltip: IS_TRAINER_TOOLTIP,
    }),
  ];

  private readonly onBack = () => this.navParams.backTo('/trainer-management');
  /** What all changes of a staff member share. */
  private readonly change = {
    expect: 'success',
    lost: STAFF_ERROR,
    stale: () => void this.trainerService.refreshStorage(),
  } as const;

  /**
   * Nothing is sent while a rule is broken. The rules concern names, email and password, so the
   * information tab is opened to show the marks.
   */
  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.draft.record)) return this.activatedTab.set('information');
    // `once` gets a key only when a member is being added, and is false for an edit. `done` is
    // null because `then` shows its own message after the picture has been uploaded.
    await this.draft.save({
      once: !this.id && ['new staff member'],
      ...this.change,
      send: (form) => this.trainerService.updateTrainer(staffPayload(form, this.id)),
      done: null,
      refused: (error) => error || STAFF_ERROR,
      then: async ({ id }) => {
        // The upload needs an id, which a new member gets only from this reply, so it cannot run
        // before or beside the save.
        if (id) await this.uploadPicture(id);
        this.toast.info(`Staff has been ${this.id ? 'updated' : 'added'}`);
        // Those who edit themselves have just changed their own rights.
        if (this.id && isSameId(this.id, this.state.globalState.user.trainer_id))
          await this.userService.refreshUserLogined();
      },
      next: this.onBack,
    });
  }

  protected onDelete({ id }: Trainer): void {
    void this.run({
      ...this.change,
      ask: REMOVAL,
      removes: true,
      // The id comes from the member handed in, so this cannot be called for someone who was never
      // stored.
      send: () => this.trainerService.deleteTrainer(id),
      done: 'Staff has been removed',
      refused: STAFF_ERROR,
      next: this.onBack,
    });
  }

  /**
   * Sets `member` before returning the form, so both come from the same read. When the read fails
   * neither is changed.
   */
  private async patchTrainerInfo(): Promise<StaffForm> {
    if (!this.id) return staffForm();
    const member = await this.readMember();
    this.member.set(member);
    return staffForm(member);
  }

  /**
   * Turns a missing record into a `Refused` error, so the callers can count on a member. Both call
   * it only for a page opened with an id.
   */
  private async readMember(): Promise<Trainer> {
    const member = await this.trainerService.getTrainerById(this.parameter);
    if (!member) throw new Refused('This staff member could not be found');
    return member;
  }

  /**
   * Does nothing without a chosen picture. The member's id travels as `clientId`, and the avatar
   * callback is empty because the page is about to be left.
   */
  private async uploadPicture(clientId: string): Promise<void> {
    const fileUri = this.fileUri();
    if (!fileUri) return;
    const action = PhotoAction.SET_TRAINER_PROFILE_AVATAR;
    await this.fileService.uploadImage({ fileUri, action, clientId, triggerAvatarChange: () => undefined });
  }

  /**
   * Flips the switch at once and takes it back if `run` does not report success. On success the
   * draft's slice is marked stale, since the stored permissions have changed underneath it.
   */
  private async saveOwner(isOn: boolean): Promise<void> {
    this.isOwnerTrainer.set(isOn);
    const isSaved = await this.run({
      ...this.change,
      // Reads the member afresh, so that the colour sent along is the stored one and not an
      // unsaved choice from the form. Only the `IS_TRAINER` right is sent.
      send: async () => {
        const { id, avatar_color } = await this.readMember();
        return this.trainerService.updateTrainer({ id, avatar_color, permissions: { IS_TRAINER: isOn ? 1 : 0 } });
      },
      done: 'Staff has been updated',
      refused: (error) => error || STAFF_ERROR,
      then: () => this.draft.slice.markStale(),
    });
    if (!isSaved) this.isOwnerTrainer.set(!isOn);
  }

  /**
   * A reply can succeed and still carry no message. `done` then gets null, and the check below
   * reports a failure instead of staying silent; when `run` gives no answer, nothing is added
   * here.
   */
  private async onSendActivationEmail(): Promise<void> {
    const failure = 'Unable to send activation email';
    const answer = await this.run({
      once: ['staff activation email', this.id],
      send: () => this.trainerService.sendInvitationEmail(Number(this.id)),
      done: ({ message }) => message ?? null,
      refused: failure,
    });
    if (answer && !answer.data.message) this.toast.danger(failure);
  }
}

export const TrainerDetailsPageModule: Routes = [{ path: '', component: TrainerDetailsPage }];
