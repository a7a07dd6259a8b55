/*
 * Shows the signed-in user's own assessments through the same history widget and shared slice as
 * the trainer's page. The client is derived from the user in the global state and is not picked.
 * Loading a page of assessments also refreshes the client settings, which decide whether a new
 * assessment may be added.
 */
import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { ClientAssessment } from '#core/models/training/client-assessment';
import { ClientAssessmentRecord } from '#core/models/training/client-assessment-record';
import { NavParamsService } from '#core/page/nav-params.service';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { UserService } from '#session/data/user.service';
import { AssessmentService } from '../assessment.service';
import { AssessmentHistory } from './history.widget';

/** A client's own assessments. */
@Component({
  selector: 'app-my-assessments',
  imports: [AssessmentHistory, Face, Frame],
  template: `
    <app-frame
      title="Assessments"
      [back]="onBack"
      [addLabel]="client().id && !viewOnly() ? 'New assessment' : ''"
      [isAddOff]="!slice().isInit && !slice().isFailed"
      (add)="openAssessment()"
    >
      @if (client().id) {
        <app-assessment-history [client]="client()" [load]="pullAssessments" (open)="openAssessment($event)" />
      } @else {
        <app-face
          image="assets/img/client_assessment_history_empty.svg"
          text="First you must choose a client to view their Assessment History."
        />
      }
    </app-frame>
  `,
})
export class MyAssessmentsPage {
  private readonly assessmentService = inject(AssessmentService);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);
  private readonly userService = inject(UserService);

  protected readonly slice = computed(() => this.state.clientsState.assessments);
  /**
   * A setting that is absent counts as view only. On this page that takes away the add button,
   * while the rows can still be opened.
   */
  protected readonly viewOnly = computed(
    () => !this.state.globalState.clientSettings.allow_editing_clients_assessments,
  );
  /**
   * Copies onto a new Client, so the user in the global state is not altered. The id falls back to
   * `user_id`, and the photo is put under the name that a client uses for it.
   */
  protected readonly client = computed(() => {
    const { user } = this.state.globalState;
    return Object.assign(new Client(user), { id: user.id || user.user_id, photo_filename_webpath: user.photo });
  });

  protected readonly pullAssessments: LoadPage<ClientAssessment> = async ({ page }) => {
    // Not awaited, so that the assessments don't wait for the settings. It runs again with each
    // page that is loaded.
    void this.userService.refreshClientSettings();
    // No client id is sent with the request, unlike on the trainer's page.
    return rowsOf(await this.assessmentService.getClientAssessments(page)).map(
      (row) => new ClientAssessmentRecord(row),
    );
  };

  protected readonly onBack = () => this.navParams.backTo('/tabs/more');

  protected openAssessment(assessment = new Assessment()): void {
    // The slice is shared with the trainer's page, which keeps its selected client in this same
    // member, so it is set to the user's own client before the assessment opens.
    this.slice().clientSelected = this.client();
    void this.navParams.open('/my-assessment', { assessment, client: this.client() });
  }
}

export const MyAssessmentsPageModule: Routes = [{ path: '', component: MyAssessmentsPage }];
