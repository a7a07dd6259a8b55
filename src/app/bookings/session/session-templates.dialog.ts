import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EventLocationService } from '#calendar/data/event-location.service';
import { SessionTmpService } from '#calendar/data/templates.service';
import { ClientAreaService } from '#core/data/client-area.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { findById } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { listState } from '#core/state/list-state';
import { StorageKeys } from '#core/base/storage-keys';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { BookingService } from '../data/booking.service';
import { PendingRequestsLink } from './pending-requests-link.widget';
import { isGivenBy, isShowCost, restrictionNote, templateCost, templateMinutes } from './template-rules';
import { TrainerBox } from './trainer-box.widget';

interface TemplateRow {
  readonly id: string;
  readonly template: SessionTemplate;
  readonly costStr: string;
  readonly lines: readonly string[];
  readonly color: string | undefined;
  readonly note: string;
}

/** A client picks a trainer and a kind of session. Going back closes it without a template. */
@Component({
  selector: 'app-bookings-session-templates',
  imports: [Frame, Hint, IonIcon, List, ListRow, PendingRequestsLink, Row, TrainerBox],
  template: `
    <app-frame title="Select a trainer & service" [back]="onClose">
      @if (templates.isInit) {
        <app-trainer-box id="session-trainer-selection" [trainers]="trainers()" [(trainerId)]="chosenId" />
      }
      <app-pending-requests-link />
      <app-list
        emptyText="No session templates"
        emptyImage="assets/img/upcoming_events_empty.svg"
        [placeholders]="5"
        [load]="load"
        [show]="isOffered()"
      >
        <app-list-row
          *appRow="let row of templates"
          isButton
          [title]="row.template.name"
          [lines]="row.lines"
          [amount]="row.costStr"
          (open)="onClose(row.template)"
        >
          <i start [style.background]="row.color"></i>
          @if (row.note) {
            <button end class="icon-button" aria-label="Restriction" [appHint]="row.note">
              <ion-icon name="information-circle-outline" aria-hidden="true" />
            </button>
          }
        </app-list-row>
      </app-list>
    </app-frame>
  `,
  styles: `
    i {
      align-self: stretch;
      width: 4px;
      border-radius: 2px;
    }
  `,
})
export class BookingsSessionTemplatesComponent {
  readonly trainerId = input('');
  readonly dialog = inject<DialogRef<{ readonly trainerId: string; readonly template?: SessionTemplate }>>(DialogRef);

  private readonly bookingService = inject(BookingService);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly eventCategoryService = inject(EventCategoryService);
  private readonly eventLocationService = inject(EventLocationService);
  private readonly price = injectPrice();
  private readonly sessionTmpService = inject(SessionTmpService);
  private readonly trainerService = inject(TrainerService);

  protected readonly templates = listState<TemplateRow>({ pageSize: 0 });
  protected readonly trainers = signal<readonly Trainer[]>([]);
  protected readonly chosenId = linkedSignal(this.trainerId);
  protected readonly isOffered = computed(() => {
    const id = this.chosenId();
    return ({ template }: TemplateRow) => !id || isGivenBy(template, id);
  });

  protected readonly onClose = (template?: SessionTemplate) =>
    this.dialog.close({ trainerId: this.chosenId(), template });

  protected readonly load = async (): Promise<readonly TemplateRow[]> => {
    await this.sessionTmpService.refreshStorage();
    const [templates, locations, trainers, categories, settings] = await Promise.all([
      this.sessionTmpService.getAll(StorageKeys.TIME_REFRESH_10MINS),
      this.eventLocationService.getAll(),
      this.trainerService.getAll(),
      this.eventCategoryService.getAll(),
      this.clientAreaService.getClientAreaSettings(),
    ]);
    this.trainers.set(trainers);
    if (trainers.length === 1) this.chosenId.set(trainers[0]!.id);
    const isHideSessionCost = isTrue(
      settings?.data?.['hide_session_cost'] ?? this.bookingService.settings.hide_session_cost,
    );

    return templates
      .filter(({ enable_booking }) => enable_booking)
      .map((template) => {
        const note = restrictionNote(template);
        return {
          id: template.id,
          template,
          note,
          costStr: isShowCost(template) && !isHideSessionCost ? this.price(templateCost(template)) : '',
          color: findById(categories, template.category_id)?.color,
          lines: [
            `${templateMinutes(template)} minutes`,
            findById(locations, template.location_id)?.name ?? '',
            note && 'Restriction: Package/membership',
          ],
        };
      });
  };
}
