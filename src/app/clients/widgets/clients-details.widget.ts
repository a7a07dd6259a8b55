/*
 * Shows one tab of the record in the host's draft and saves the whole record. The business's
 * custom fields are loaded apart from the client and merged with the client's values; edits from
 * the info tab lie on top in `fields`. A save checks the marks, asks `maySave`, reads the custom
 * fields again if they were edited, and only then stores. `goBack` tells the host that it is done.
 */
import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  linkedSignal,
  model,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { TrainerService } from '#core/data/trainer.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { Client, CustomField } from '#core/models/clients/client';
import { Draft } from '#core/feedback/draft';
import { StateService } from '#core/state/state.service';
import { injectMarks } from '#core/ui/form/rules';
import { injectClientChanges } from '../data/client-changes';
import { ClientRecord } from '../data/client-record';
import { CLIENT_RULES, withEdits, withOwnValues } from '../editor/client-payload';
import { ClientsInfoComponent } from '../editor/clients-info.widget';
import { injectSaveClient } from '../editor/save-client';
import { ClientsAssessmentsComponent, ClientsPlanNutritionComponent } from '../editor/text-sections.widget';

type Fields = readonly CustomField[] | undefined;

/** Shows, checks and saves a client's record. Its host makes the draft with `injectClientDraft`. */
@Component({
  selector: 'app-clients-details-component',
  imports: [ClientsAssessmentsComponent, ClientsInfoComponent, ClientsPlanNutritionComponent],
  template: `
    @switch (activeTab()) {
      @case (Client.FORM_ASSESSMENTS_TAB) {
        <app-clients-assessments-component [client]="client()" [isInfoOnly]="isOnlyInfo()" />
      }
      @case (Client.FORM_PLAN_NUTRITION_TAB) {
        <app-clients-plan-nutrition-component [client]="client()" />
      }
      @default {
        <app-clients-info-component
          [client]="client()"
          [trainers]="trainers()"
          [errorFields]="marks.wrong()"
          [isInfoOnly]="isOnlyInfo()"
          [hasQrCode]="hasQrCode()"
          [(fields)]="fields"
          (triggerClient)="changes.store(client(), $event)"
        />
      }
    }
  `,
})
export class ClientsDetailsComponent implements OnInit {
  readonly draft = input.required<Draft<ClientRecord>>();
  /**
   * A model, because both the host and a failed check in `onSave` change the tab.
   */
  readonly activeTab = model(Client.FORM_INFO_TAB);
  readonly isOnlyInfo = input(false, { transform: booleanAttribute });
  /** The saved client does not take the place of the managed one. */
  readonly keepsManaged = input(false);
  /** Everything was saved; gives the client's id. */
  readonly goBack = output<string>();

  private readonly clientService = inject(ClientService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loader = inject(LoaderService);
  private readonly run = injectRun();
  private readonly saving = injectSaveClient();
  private readonly state = inject(StateService);
  private readonly trainerService = inject(TrainerService);
  protected readonly changes = injectClientChanges();
  protected readonly marks = injectMarks(CLIENT_RULES);

  protected readonly Client = Client;
  /**
   * Read through the draft each time, so a record that the draft replaces reaches every tab.
   */
  protected readonly client = computed(() => this.draft().record());
  protected readonly trainers = signal<readonly Trainer[]>([]);
  /**
   * Undefined until the first reply, which sets "not loaded yet" apart from a business without
   * custom fields.
   */
  private readonly definitions = signal<readonly CustomField[] | undefined>(undefined);
  /** The business's custom fields with this client's values. */
  private readonly storedFields = computed(() => {
    // Runs again when the definitions or the client's own values change, and then gives `fields` a
    // new source.
    const definitions = this.definitions();
    return definitions && withOwnValues(definitions, this.client().custom_fields);
  });
  /**
   * Holds what the info tab shows and edits. It has to be writable for the two-way binding, yet
   * follow `storedFields` when that changes.
   */
  protected readonly fields = linkedSignal<Fields, Fields>({
    source: this.storedFields,
    // Carries unsaved edits over to newly loaded fields. Say A was stored, the user's edit made it
    // B, and a reload brings C: B differs from A, so the result is C with the edits between A and
    // B. Had nothing been edited, value and source would be the same array and C would be taken as
    // it is. The first run has no `last` and takes `stored`.
    computation: (stored, last) =>
      stored && last?.source && last.value && last.value !== last.source
        ? withEdits(stored, last.value, last.source)
        : stored,
  });
  /**
   * Needs both a managed client that is open and a QR code in the kiosk settings.
   */
  protected readonly hasQrCode = computed(
    () => !!this.state.clientsState.management.currentItem && !!this.state.globalState.mobileKioskSettings.qr_code_id,
  );

  /**
   * Neither request is awaited, so the form appears at once and fills in its fields and trainers
   * as the replies arrive.
   */
  ngOnInit(): void {
    void this.readFields();
    // The list can hold entries that are not trainers. `isTrainer` drops them before they reach
    // the form.
    void this.trainerService.getAllWithDefault().then((all) => this.trainers.set(all.filter(isTrainer)));
  }

  async onSave(): Promise<void> {
    // The info tab is the one that receives `errorFields`, so a failed check opens it to make the
    // marks visible.
    if (!this.marks.check(this.client)) return this.activeTab.set(Client.FORM_INFO_TAB);
    // `maySave` comes before the loader, so nothing is held while it is still undecided. If it
    // declines, nothing is stored.
    if (await this.saving.maySave(this.client())) await this.loader.hold(() => this.save());
  }

  onDelete(): void {
    void this.clientService.onDelete(this.client().id);
  }

  private async save(): Promise<void> {
    // Compared by identity: until the info tab sets `fields`, it returns the very array of
    // `storedFields`.
    const isEdited = this.fields() !== this.storedFields();
    // A save sets the fields of all clients, so it starts from those that there are now.
    if (isEdited && !(await this.readFields())) return;
    // After the read above, `fields` has already been computed anew, with the edits on top of the
    // current definitions.
    await this.saving.save(this.draft(), {
      hasQrCode: this.hasQrCode(),
      // Undefined when nothing was edited, so untouched custom fields are not handed over for
      // saving.
      fields: () => (isEdited ? this.fields() : undefined),
      // A function, because the user may leave the page during the save. Its answer counts at the
      // moment it is asked for.
      isManaged: () => !this.keepsManaged() && !this.destroyRef.destroyed,
      next: (id) => this.goBack.emit(id),
    });
  }

  private readFields() {
    // The outcome is returned because `save` stops when the read fails. `ngOnInit` ignores it.
    return this.run({
      send: () => this.clientService.getCustomFields(),
      busy: null,
      done: null,
      // Setting the definitions is enough: `storedFields` and `fields` follow from them.
      then: (fields) => this.definitions.set(Client.getCustomFieldsArray(fields)),
    });
  }
}
