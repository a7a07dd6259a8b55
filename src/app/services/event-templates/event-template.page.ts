import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EventService, Room } from '#calendar/data/event.service';
import { EventRestrictBookingModalComponent } from '#calendar/widgets/event-restrict-booking.dialog';
import { ManageRoomComponent } from '#calendar/widgets/manage-room.dialog';
import { findById } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { toBit } from '#core/format/checks';
import { plainText } from '#core/format/plain-text';
import { Trainer } from '#core/models/account/trainer';
import { Event } from '#core/models/calendar/event';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { injectDraft } from '#core/feedback/draft';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TrainerSelectionComponent } from '#core/ui/pickers/trainer-selection';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { TEMPLATE_RULES, templateBody, templateForm, trainersText } from './template-form';
import { injectTemplateKind } from './template-kinds';

/** Creates, edits and removes a class or session template. */
@Component({
  selector: 'app-services-event-template',
  imports: [
    Card,
    Choice,
    Field,
    Frame,
    IonButton,
    IonIcon,
    NumberControlComponent,
    Switch,
    TapRow,
    TextAreaContentHeightDirective,
    TextDirective,
  ],
  templateUrl: './event-template.page.html',
})
export class ServicesEventTemplatePage {
  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly navParams = inject(NavParamsService);
  private readonly paymentCategoryService = inject(PaymentCategoryService);
  private readonly run = injectRun();
  private readonly state = inject(StateService);
  private readonly trainerService = inject(TrainerService);
  private readonly trainers = signal<readonly Trainer[]>([]);

  protected readonly POLICY_UNITS = Event.CANCEL_POLICY_TYPES.map(({ key }) => ({ id: key, name: key }));
  protected readonly handOver = injectHandOver('/services-event-template');
  protected readonly kind = injectTemplateKind()(!!this.handOver.isClass);
  protected readonly draft = injectDraft({
    first: () => templateForm(this.handOver),
    load: async () => {
      const { template } = this.handOver;
      return templateForm({
        ...this.handOver,
        template: template.id ? await this.kind.slice.renew(template) : template,
      });
    },
  });
  protected readonly marks = injectMarks(TEMPLATE_RULES);
  protected readonly paymentCategories = signal<readonly PaymentCategory[]>([]);
  protected readonly rooms = signal<readonly Room[]>([]);
  protected readonly currencySign = computed(() => plainText(this.state.globalState.currencySign));
  protected readonly selectedTrainers = computed(() =>
    trainersText(this.draft.record().trainer_ids, this.trainers().length),
  );

  private readonly afterwards = {
    stale: () => {
      this.kind.slice.markStale();
      void this.kind.service.refreshStorage();
    },
    next: () => this.navParams.backTo(this.kind.listRoute),
  };

  constructor() {
    void this.initialData();
  }

  private async initialData(): Promise<void> {
    const rooms = await this.run.load(async () => {
      const [reply] = await Promise.all([
        this.eventService.getRoomShare(),
        this.trainerService.getAll().then((trainers) => this.trainers.set(trainers)),
        this.paymentCategoryService.getAllWithDefault().then((categories) => this.paymentCategories.set(categories)),
      ]);
      return reply;
    });
    if (rooms) this.rooms.set(rooms);
  }

  protected async openBookingRestrictions(): Promise<void> {
    const { id, isClass } = this.draft.record();
    const choices = await this.run.load(() =>
      this.eventService.getBookingRestrictions({
        template_id: id ?? undefined,
        is_session_tamplate: toBit(!isClass),
      }),
    );
    if (!choices) return;
    const form = this.draft.record();
    const rule = await this.dialogs.open(EventRestrictBookingModalComponent, {
      bookingOpt: form.restriction,
      packageIds: form.packages ?? [],
      packages: choices.packages ?? [],
      membershipIds: form.memberships ?? [],
      memberships: choices.memberships ?? [],
    });
    if (!rule) return;
    Object.assign(this.draft.record(), {
      restriction: rule.restrict_booking_opts,
      packages: rule.restrict_booking_package_ids,
      memberships: rule.restrict_booking_membership_ids,
    });
  }

  protected async openTrainerSelection(): Promise<void> {
    const selectedIds = this.draft.record().trainer_ids ?? [];
    const inputs = { trainers: this.trainers(), selectedIds, isShowSelectAll: true };
    const choice = await this.dialogs.open(TrainerSelectionComponent, inputs);
    if (choice?.isChanges) this.draft.record().trainer_ids = choice.selectedIds;
  }

  protected async changeManage(): Promise<void> {
    const before = this.rooms();
    await this.dialogs.open(ManageRoomComponent, { rooms: before });
    const rooms = await this.run.load(() => this.eventService.getRoomShare());
    if (!rooms) return;
    this.rooms.set(rooms);
    const form = this.draft.record();
    const chosen = form.shared_room_event_id ?? '';
    if (findById(before, chosen) && !findById(rooms, chosen)) form.shared_room_event_id = '';
  }

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    const { service, mode } = this.kind;
    const { id } = this.draft.record();
    void this.draft.save({
      ...this.afterwards,
      once: !id && ['new event template'],
      send: (form) => service.saveService(templateBody(form)),
      expect: 'success',
      done: id ? `${mode} has been updated` : `New ${mode} has been created`,
      refused: `Cannot save ${mode}`,
    });
  }

  protected onDelete(id: string): void {
    const { service, mode, modeSingle } = this.kind;
    void this.run({
      ...this.afterwards,
      removes: true,
      ask: { message: `Are you sure you want to remove this ${mode}?` },
      send: () => service.deleteService(id),
      done: `${modeSingle} template successfully removed`,
      refused: `Cannot remove ${mode}`,
    });
  }
}

export const ServicesEventTemplatePageModule: Routes = [{ path: '', component: ServicesEventTemplatePage }];
