/*
 * Edits a program as one draft, which the fields and the week cards both read and write. The draft
 * starts from the details passed in, or empty for a new program, and saving sends the name,
 * description and all weeks in a single request. Who holds the program is kept apart from the
 * draft, in its own state, because assigning and archiving change it without touching the form.
 * That state feeds the notice above the form and the settings sheet. The dialog closes with a flag
 * that tells the opener whether the program was saved or is to be removed.
 */
import { Component, inject, input, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { withExchanged } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { injectDraft } from '#core/feedback/draft';
import { itemState } from '#core/state/item-state';
import { live } from '#core/state/live';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { injectMarks, required } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { Loaded } from '#core/ui/lists/loaded';
import { Order } from '#core/ui/lists/order.directive';
import { blankWeek, dayLabel, dayWith, ProgramDay, restDay, toSavedDay, toWeeks } from '../../data/program-days';
import { ProgramClient, ProgramDetails, ProgramService } from '../../data/program.service';
import { AssignNewProgramModalComponent } from '../../widgets/assign-program.dialog';
import { WorkoutPlanSelectionByCategoryModalComponent } from './plan-chooser.dialog';
import { WorkoutProgramAssignedClientsModalComponent } from './program-clients.dialog';
import { WorkoutProgramsSettingsModalComponent } from './program-settings.dialog';

/**
 * What the notice and the settings need to know about the clients: their names as one text, and
 * the rows for the client list.
 */
interface Holders {
  readonly names: string;
  readonly clients: readonly ProgramClient[];
}

/**
 * Builds the form from a server answer. Each missing level falls back to an empty text or an empty
 * list, so a new program goes through the same path as a stored one. The answer itself stays in
 * the form because saving takes the program and assignment ids from it.
 */
const formOf = (details?: ProgramDetails) => ({
  details,
  program_name: details?.program_data?.program_details?.program_name ?? '',
  program_description: details?.program_data?.program_details?.program_description ?? '',
  weeks: toWeeks(details?.program_data?.week_days ?? []),
});
type ProgramForm = ReturnType<typeof formOf>;

/**
 * Two assigned names such as Ann and Bob become "Ann, Bob". Without details or clients the text is
 * empty, which also hides the notice in the template.
 */
const namesIn = (details?: ProgramDetails) => Object.values(details?.clients_assigned ?? {}).join(', ');

/** Creates or changes a program: its name, its description and its weeks. */
@Component({
  selector: 'app-workout-program-details-modal',
  imports: [
    Card,
    Field,
    Frame,
    IonButton,
    IonIcon,
    IonReorder,
    IonReorderGroup,
    ListRow,
    Loaded,
    Order,
    PlainPipe,
    TextDirective,
  ],
  template: `
    @let form = draft.record();
    <app-frame
      [title]="details() ? 'Edit Program' : 'Create Program'"
      [action]="details() ? 'Save' : 'Create Program'"
      (confirm)="save()"
    >
      @if (program()) {
        <ng-container ngProjectAs="[end]">
          <ion-button aria-label="Assign program" (click)="assign()"
            ><ion-icon slot="icon-only" name="people-outline" aria-hidden="true"
          /></ion-button>
          <ion-button aria-label="More" [disabled]="holders.isStale" (click)="openSettings()"
            ><ion-icon slot="icon-only" name="ellipsis-vertical-outline" aria-hidden="true"
          /></ion-button>
        </ng-container>
      }
      @if (program()) {
        <app-loaded [slice]="holders" [load]="loadHolders" [canPull]="false">
          <ng-template>
            @if (holders.setting.names; as names) {
              <p class="notify notify-danger">
                Saving these changes will not affect the following clients who already have this program assigned:
                {{ names | plain }}
              </p>
            }
          </ng-template>
        </app-loaded>
      }
      <app-card>
        <app-field label="Name" isRequired [isWrong]="isWrong('program_name')">
          <input
            placeholder="Enter Name of Program"
            [(text)]="form.program_name"
            (blur)="touched.program_name = true"
          />
        </app-field>
        <app-field label="Description" isRequired [isWrong]="isWrong('program_description')">
          <textarea
            rows="2"
            placeholder="Enter Description"
            [(text)]="form.program_description"
            (blur)="touched.program_description = true"
          ></textarea>
        </app-field>
      </app-card>
      @for (days of form.weeks; track $index; let week = $index) {
        <app-card [heading]="'Week ' + (week + 1)">
          <ion-reorder-group [disabled]="false" [appOrder]="days" (appOrderChange)="setWeek(week, $event)">
            @for (day of days; track $index) {
              <app-list-row
                isButton
                [class.rest]="day.is_rest_day"
                [title]="dayLabel(day, $index)"
                [endIcon]="day.unassigned_day ? 'add-outline' : 'create-outline'"
                (open)="openDay(week, $index)"
              >
                @if (!day.unassigned_day) {
                  <ion-reorder end />
                }
              </app-list-row>
            }
          </ion-reorder-group>
        </app-card>
      }
      <div class="buttons padded"><ion-button fill="outline" (click)="addWeek()">+ Add Week</ion-button></div>
    </app-frame>
  `,
  styles: '.rest { background: var(--info-background) }',
})
export class WorkoutProgramDetailsModalComponent implements OnInit {
  readonly program = input<WorkoutProgram>();
  readonly details = input<ProgramDetails>();
  readonly clients = input<readonly ProgramClient[]>([]);
  readonly dialog = inject<DialogRef<{ readonly isUpdate?: true; readonly isDelete?: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly programService = inject(ProgramService);
  protected readonly dayLabel = dayLabel;
  /**
   * The passed details give the first form, and loading builds it again from a fresh answer. A new
   * program has no id, so loading skips the request and yields an empty form.
   */
  protected readonly draft = injectDraft({
    first: () => formOf(this.details()),
    load: async () => {
      const program_id = this.program()?.program_id;
      return formOf(program_id ? dataOf(await this.programService.getDetails({ program_id })) : undefined);
    },
  });
  protected readonly marks = injectMarks<ProgramForm>([required('program_name'), required('program_description')]);
  protected readonly touched = live({ program_name: false, program_description: false });
  /**
   * A field is wrong when the marks say so, or when it has been left and is empty now. An
   * untouched empty name is therefore not flagged by the second test, and typing one letter into a
   * touched field ends that test's complaint.
   */
  protected readonly isWrong = (field: keyof typeof this.touched) =>
    this.marks.wrong().has(field) || (this.touched[field] && !this.draft.record()[field]);
  /** Who has the program. It is assigned from here too. */
  protected readonly holders = itemState<Holders>();
  /**
   * Runs only where the template has a program, hence the assertion. Both requests go out
   * together, and if either fails the whole load fails, so names and clients are not mixed from
   * different loads.
   */
  protected readonly loadHolders = async (): Promise<Holders> => {
    const { program_id } = this.program()!;
    const [details, clients] = await Promise.all([
      this.programService.getDetails({ program_id }).then((reply) => dataOf(reply)),
      this.programService.getAssignedClients(program_id).then((reply) => dataOf(reply)),
    ]);
    return { names: namesIn(details), clients: Object.values(clients) };
  };

  /**
   * Inputs can be read from here on, so the holders passed by the opener are put in place now.
   */
  ngOnInit(): void {
    this.holders.hold({ names: namesIn(this.details()), clients: this.clients() });
  }

  protected addWeek(): void {
    const form = this.draft.record();
    // Assigns a new array instead of pushing, as the other week changes do, so the earlier array
    // stays as it was.
    form.weeks = [...form.weeks, blankWeek()];
  }

  /**
   * Takes the days of one week in their new order. The week counts from 0 and must exist, since
   * replacing an index outside the array throws.
   */
  protected setWeek(week: number, days: readonly ProgramDay[]): void {
    const form = this.draft.record();
    form.weeks = form.weeks.with(week, days);
  }

  protected async openDay(week: number, index: number): Promise<void> {
    const days = this.draft.record().weeks[week]!;
    const { unassigned_day, workouts_day } = days[index]!;
    // Called after a menu and perhaps a dialog have closed, so it reads the form again instead of
    // using one taken before the wait. The days seen at the start are passed along with the week
    // index to find the week to exchange. Within it only the tapped day is replaced: index 2
    // changes the third day and leaves the rest.
    const setDay = (day: ProgramDay) => {
      const form = this.draft.record();
      form.weeks = withExchanged(form.weeks, days, week, (current) => [current.with(index, day)]);
    };
    const key = await this.openMenu<'edit' | 'remove' | 'rest'>(
      `Week ${week + 1} day ${index + 1}`,
      unassigned_day
        ? [
            { key: 'edit', label: 'Add workout', icon: 'add-outline' },
            { key: 'rest', label: 'Add rest day', icon: 'add-outline' },
          ]
        : EDIT_OR_REMOVE,
    );
    // Editing needs a second dialog, while the other choices set the day at once. A menu closed
    // without a choice gives no key and changes nothing.
    if (key === 'edit') {
      const choice = await this.dialogs.open(WorkoutPlanSelectionByCategoryModalComponent, {
        selectionIds: workouts_day,
      });
      // Finishing the chooser with no plan ticked passes an empty list, which gives the same day
      // as Remove does. Only a missing answer leaves the day alone.
      if (choice) setDay(dayWith(choice.selectedOptions));
    } else if (key) setDay(key === 'rest' ? restDay() : dayWith([]));
  }

  protected async assign(): Promise<void> {
    // A new assignment changes who holds the program, so the holders are reloaded only if the
    // dialog reports a result.
    if (await this.dialogs.open(AssignNewProgramModalComponent, { program: this.program() })) this.holders.markStale();
  }

  protected async openSettings(): Promise<void> {
    // Both dialogs below get the same inputs, taken once, so the client list opens with the rows
    // that the settings counted.
    const inputs = { program: this.program(), assignedClients: this.holders.setting.clients };
    const key = await this.dialogs.open(WorkoutProgramsSettingsModalComponent, inputs, { shape: 'sheet' });
    // Nothing is deleted here: the request to remove is passed on to whoever opened the editor.
    if (key === 'remove') this.dialog.close({ isDelete: true });
    else if (key) {
      await this.dialogs.open(WorkoutProgramAssignedClientsModalComponent, inputs);
      // Assignments may have been archived in that dialog, so the names in the notice and the
      // count in the settings can be out of date.
      this.holders.markStale();
    }
  }

  protected async save(): Promise<void> {
    // Stops before any request if a required text is missing. The record function is passed
    // uncalled.
    if (!this.marks.check(this.draft.record)) return;
    // Decided by the program input, and used for both the once key and the success message.
    const isNew = !this.program();
    await this.draft.save({
      once: isNew && ['new program'],
      // Splits the form: the answer and the weeks are taken out, and what remains, the name and
      // the description, is sent as the program details. A field added to the form would therefore
      // be sent there too.
      send: ({ details, weeks, ...program_details }) => {
        // A form without details sends empty texts as ids. With details, the ids come from the
        // program data, and one that is absent is sent as null.
        const { program_id = null, assign_id = null } = details
          ? (details.program_data ?? {})
          : { program_id: '', assign_id: '' };
        // Keeps the nesting, one list of days for each week, and converts each day to the shape
        // the server stores.
        const week_days = weeks.map((days) => days.map(toSavedDay));
        return this.programService.setWorkoutProgram({ program_details, week_days, program_id, assign_id });
      },
      done: `Program ${isNew ? 'created' : 'saved'}`,
      lost: DEFAULT_ERROR_MESSAGE,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
