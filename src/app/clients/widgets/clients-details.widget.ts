import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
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
import { Client } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { injectMarks } from '#core/ui/form/rules';
import { injectClientChanges } from '../data/client-changes';
import { ClientRecord } from '../data/client-record';
import { CLIENT_RULES, withOwnValues } from '../editor/client-payload';
import { ClientsInfoComponent } from '../editor/clients-info.widget';
import { injectSaveClient } from '../editor/save-client';
import { ClientsAssessmentsComponent, ClientsPlanNutritionComponent } from '../editor/text-sections.widget';

/** Shows, checks and saves a client's record. Its host makes the record with `injectWorkingCopy`. */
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
          [hasCustomFields]="hasCustomFields()"
          (triggerClient)="changes.store(client(), $event)"
        />
      }
    }
  `,
})
export class ClientsDetailsComponent implements OnInit {
  readonly client = input.required<ClientRecord>();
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
  protected readonly trainers = signal<readonly Trainer[]>([]);
  protected readonly hasCustomFields = signal(false);
  private readonly firstLoad = signal<Promise<unknown> | undefined>(undefined);
  protected readonly hasQrCode = computed(
    () => !!this.state.clientsState.management.currentItem && !!this.state.globalState.mobileKioskSettings.qr_code_id,
  );

  ngOnInit(): void {
    this.firstLoad.set(this.loadCustomFields());
    void this.trainerService.getAllWithDefault().then((all) => this.trainers.set(all.filter(isTrainer)));
  }

  async onSave(): Promise<void> {
    const client = this.client();
    if (!this.marks.check(client)) return this.activeTab.set(Client.FORM_INFO_TAB);
    if (!(await this.saving.maySave(client))) return;
    const id = await this.loader.hold(() => this.save(client));
    if (id && !this.destroyRef.destroyed) this.goBack.emit(id);
  }

  onDelete(): void {
    void this.clientService.onDelete(this.client().id);
  }

  private async save(client: ClientRecord): Promise<string | undefined> {
    // A save without the business's custom fields would remove them for all clients.
    await this.firstLoad();
    if (!this.hasCustomFields() && !(await this.loadCustomFields())) return undefined;
    const isManaged = () => !this.keepsManaged() && !this.destroyRef.destroyed;
    return this.saving.save(client, { hasQrCode: this.hasQrCode(), isManaged });
  }

  private loadCustomFields() {
    const client = this.client();
    return this.run({
      send: () => this.clientService.getCustomFields(),
      busy: null,
      done: null,
      then: (definitions) => {
        client.custom_fields = withOwnValues(Client.getCustomFieldsArray(definitions), client.custom_fields);
        this.hasCustomFields.set(true);
      },
    });
  }
}
