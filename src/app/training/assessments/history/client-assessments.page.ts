/*
 * Shows the assessment history of the client kept in the shared assessments slice, and lets the
 * user switch client or open an assessment. The constructor sets that client first, and
 * `ngOnEnter` sets it again from the navigation parameters, opening the picker when there is none.
 * The history widget gets `pullAssessments` to load its pages, and hands back the assessment to
 * open.
 */
import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { formatDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { ClientAssessment } from '#core/models/training/client-assessment';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { AssessmentService } from '../assessment.service';
import { AssessmentHistory } from './history.widget';

/** A trainer's view of any client's assessments. */
@Component({
  selector: 'app-client-assessments',
  imports: [AssessmentHistory, Face, Frame, IonButton, IonIcon],
  template: `
    @let client = slice().clientSelected;
    <app-frame
      title="Client assessments"
      [back]="onBack"
      [addLabel]="client.id ? 'New assessment' : ''"
      [isAddOff]="!slice().isInit && !slice().isFailed"
      (add)="openAssessment()"
    >
      <ion-button end aria-label="Switch client" (click)="openClientSelection()">
        <ion-icon slot="icon-only" name="person-outline" aria-hidden="true" />
      </ion-button>
      @if (client.id) {
        <app-assessment-history [client]="client" [load]="pullAssessments" (open)="openAssessment($event)" />
      } @else {
        <app-face
          image="assets/img/client_assessment_history_empty.svg"
          text="First you must choose a client to view their Assessment History."
        >
          <ion-button (click)="openClientSelection()">Choose a client</ion-button>
        </app-face>
      }
    </app-frame>
  `,
})
export class ClientAssessmentsPage extends RouteEnterPage {
  private readonly assessmentService = inject(AssessmentService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly pick = injectPickClients();
  private readonly route = inject(ActivatedRoute);
  private readonly state = inject(StateService);

  protected readonly slice = computed(() => this.state.clientsState.assessments);
  /**
   * Reads the selected client when it is called, so the same function serves whichever client is
   * chosen by then.
   */
  protected readonly pullAssessments: LoadPage<ClientAssessment> = async ({ page }) =>
    rowsOf(await this.assessmentService.getByClientId(page, this.slice().clientSelected.id)).map((record) => {
      // The history widget uses `dateStr` as the title of the row, so it has to be added before
      // the row is handed over.
      const row = new ClientAssessment(record);
      return Object.assign(row, { dateStr: formatDay(row.date, DateTime.FULL_DATE_PIPE) });
    });

  constructor() {
    super();
    // The slice outlives this page and may still hold another client. Without a client handed
    // over, a blank one takes its place.
    this.slice().clientSelected = injectHandOver('/client-assessments')?.client ?? new Client();
  }

  ngOnEnter(): void {
    // The assessment gives back the client as it was saved.
    const { client = this.slice().clientSelected } = this.navParams.read('/client-assessments');
    // The default above applies only when no client was passed, and then this line keeps the
    // current one.
    this.slice().clientSelected = client;
    if (!client.id) void this.openClientSelection();
  }

  protected async openClientSelection(): Promise<void> {
    // Taken before the wait, so that the choice is written to the slice whose client the picker
    // was opened with.
    const slice = this.slice();
    const client = (await this.pick.one(slice.clientSelected.id))?.client;
    // A picker closed without a choice leaves the current client selected.
    if (client) slice.clientSelected = client;
  }

  /**
   * The add button passes nothing and so opens a blank assessment; a row of the history passes its
   * own.
   */
  protected openAssessment(assessment = new Assessment()): void {
    void this.navParams.open('/assessment', { assessment, client: this.slice().clientSelected });
  }

  /**
   * An arrow function, because the frame receives it as a value and `this` must still be the page.
   * A missing or empty `returnUrl` leads to the clients tab.
   */
  protected readonly onBack = () =>
    this.navigation.navigateBack(this.route.snapshot.queryParamMap.get('returnUrl') || '/tabs/clients');
}

export const ClientAssessmentsPageModule: Routes = [{ path: '', component: ClientAssessmentsPage }];
