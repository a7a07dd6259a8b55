/*
 * Shows what the check of a series found before the change goes through: what happens to which
 * client, and which later classes are full. The lists in the template are computed from the `info`
 * input, and the dialog's own state is just the picks the user made. These picks are laid over a
 * default per full class, and Proceed closes the dialog with the merged result.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { SerieCheck } from '#calendar/data/event.service';
import { isSameId } from '#core/base/records-by-id';
import { DialogRef } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { NamePipe, ServerPipe } from '#core/ui/display/name.pipe';

const CHOICES = [
  { value: 'to_wait_list', title: 'add to wait-list' },
  { value: 'increase_class_max_number', title: 'increase class spaces' },
] as const;

/**
 * Derived from CHOICES, so a new entry there widens this type and adds a radio button without
 * further changes.
 */
type FullChoice = (typeof CHOICES)[number]['value'];
/**
 * Keyed by event id.
 */
type FullChoices = Readonly<Record<string, FullChoice>>;

/** Tells what a change of the client list does to the later events, and asks about those that are full. */
@Component({
  selector: 'app-event-recurring-changes-confirmation',
  imports: [Frame, NamePipe, ServerPipe],
  template: `
    <app-frame
      [title]="isClass() ? 'Confirmation of recurring class changes' : 'Confirmation of recurring session changes'"
      action="Proceed"
      (confirm)="onProceed()"
    >
      <p class="notify">
        {{
          isClass()
            ? 'The following changes will be applied to this class, as well as on all future classes in this recurring set:'
            : 'The following changes will be applied to this session, as well as on all future sessions in this recurring set:'
        }}
      </p>
      <div class="card">
        @for (client of clients(); track client.name) {
          <section>
            <strong>✔ <span [innerHTML]="client.name | name"></span></strong>&ngsp;
            <span [innerHTML]="client.action | server"></span>
            @for (event of client.events; track $index) {
              <div class="text-soft">- <span [innerHTML]="event | server"></span></div>
            }
          </section>
        }
      </div>
      @if (fullEvents().length) {
        <p class="notify">
          The following future recurring classes are already full, choose which action you'd like for each:
        </p>
        <div class="card">
          @for (event of fullEvents(); track event.id) {
            <fieldset>
              <legend>{{ event.date }}:</legend>
              @for (choice of CHOICES; track choice.value) {
                <label>
                  <input
                    type="radio"
                    [id]="'full_event_' + event.id + '_' + ($index + 1)"
                    [name]="'full_event_' + event.id"
                    [checked]="choices()[event.id] === choice.value"
                    (change)="choose(event.id, choice.value)"
                  />
                  {{ choice.title }}
                </label>
              }
            </fieldset>
          }
        </div>
      }
    </app-frame>
  `,
  styles: `
    section,
    fieldset {
      margin: 0;
      padding: var(--space-3) var(--space-4);
      border: 0;
    }

    section + section,
    fieldset + fieldset {
      border-top: 1px solid var(--line);
    }

    legend {
      float: left;
      width: 100%;
      padding: 0;
      font-weight: 600;
    }

    label {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--touch);
      clear: both;
    }
  `,
})
export class EventRecurringChangesConfirmation {
  readonly info = input.required<SerieCheck>();
  readonly isClass = input.required<boolean>();
  /**
   * The event being edited, which is kept out of the list of full classes.
   */
  readonly eventId = input.required<string>();
  /** `fullEvents` by the ids of the full classes; nothing when there are none. */
  readonly dialog = inject<DialogRef<{ readonly fullEvents?: FullChoices }>>(DialogRef);

  protected readonly CHOICES = CHOICES;
  /**
   * The check gives an object keyed by client name. `{ 'Dana Marsh': { action: 'will be removed
   * from', events: ['10 Mar'] } }` becomes one entry with that name, its action and the list `['10
   * Mar']`. Object.values takes `events` as an array or as an object, and a missing one becomes an
   * empty list.
   */
  protected readonly clients = computed(() =>
    Object.entries(this.info().action_for_clients ?? {}).map(([name, { action, events }]) => ({
      ...{ name, action },
      events: Object.values(events ?? []),
    })),
  );
  /**
   * The question is about later classes, so the edited event is dropped even when the check
   * reports it as full.
   */
  protected readonly fullEvents = computed(() =>
    (this.info().full_events ?? []).filter(({ id }) => !isSameId(id, this.eventId())),
  );
  /**
   * Holds clicked answers alone. The defaults stay out of it, so they can follow `fullEvents`
   * without overwriting a pick.
   */
  private readonly chosen = signal<FullChoices>({});
  /**
   * The later spread wins. With 41 and 42 full and 41 set to 'to_wait_list', the result is that
   * for 41 and 'increase_class_max_number' for 42, so an untouched class has an answer too.
   */
  protected readonly choices = computed<FullChoices>(() => ({
    ...Object.fromEntries(this.fullEvents().map(({ id }) => [id, 'increase_class_max_number' as const])),
    ...this.chosen(),
  }));

  /**
   * Builds a new object, because a signal tells its readers of a change only when it gets another
   * reference.
   */
  protected choose(id: string, choice: FullChoice): void {
    this.chosen.update((chosen) => ({ ...chosen, [id]: choice }));
  }

  /**
   * Without full classes the result is an empty object, which the caller can still tell from
   * undefined.
   */
  protected onProceed(): void {
    this.dialog.close(this.fullEvents().length ? { fullEvents: this.choices() } : {});
  }
}
