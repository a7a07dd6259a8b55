/*
 * Lists the managed client's nutrition plans by tab and opens the dialogs to assign, preview, edit
 * or unassign one. The preview comes first: its result decides whether the list is refreshed, the
 * editor opens or the removal is confirmed. Whatever changes a plan ends in `doRefresh`, which
 * marks the list inside the child widget as stale.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { SERVER_TEXT_OR_TRY_AGAIN } from '#workouts/data/plan-labels';
import { injectTrainingDialogs } from '#workouts/widgets/training-dialogs';
import { AssignedNutrition, NUTRITION_TABS } from '../data/assigned-nutrition';
import { ClientNutritionService } from '../data/client-nutrition.service';
import { TrainingService } from '../data/training.service';
import { AssignNutritionComponent } from '../nutrition/assign/assign-nutrition.dialog';
import { NutritionDetailsModalComponent } from '../nutrition/editor/plan.dialog';
import { NutritionDays } from '../widgets/nutrition-days.widget';
import { TrainingTab } from './training-tab.widget';

/** The nutrition plans assigned to the managed client. */
@Component({
  selector: 'app-clients-nutritions',
  imports: [Frame, NutritionDays, TrainingTab],
  template: `
    <app-training-tab [tabs]="NUTRITION_TABS" [(active)]="activatedTab">
      <app-frame title="Nutrition" [hasHead]="false" addLabel="Assign nutrition plan" (add)="openNutritionSelection()">
        <app-nutrition-days
          [fetch]="getClientNutritions"
          [tab]="activatedTab()"
          [emptyText]="'No ' + activatedTab() + ' nutrition plans'"
          (open)="openNutritionPreviewModal($event)"
        />
      </app-frame>
    </app-training-tab>
  `,
})
export class ClientsNutritionsComponent {
  private readonly ask = injectTrainingDialogs();
  private readonly clientNutrition = inject(ClientNutritionService);
  private readonly dialogs = inject(DialogService);
  private readonly managed = injectManagedClient();
  private readonly run = injectRun();
  private readonly trainingService = inject(TrainingService);
  /**
   * A required query throws when read before the view exists, so it is read inside functions that
   * run later and not while the class is being built.
   */
  private readonly days = viewChild.required(NutritionDays);
  protected readonly NUTRITION_TABS = NUTRITION_TABS;
  /**
   * Also appears in the empty text, as in 'No upcoming nutrition plans'.
   */
  protected readonly activatedTab = signal('upcoming');

  /**
   * An arrow function, since the child widget gets it as a value. The client id is read at each
   * call.
   */
  protected readonly getClientNutritions = () => this.clientNutrition.getClientNutritions(this.managed.id());
  /**
   * Handed to the runner as a bare function further down, so it must keep its own `this`.
   */
  private readonly doRefresh = () => this.days().nutritions.markStale();

  protected async openNutritionSelection(): Promise<void> {
    // The dialog gives a falsy result when nothing was assigned, and the list then stays as it is.
    if (await this.dialogs.open(AssignNutritionComponent, { client: this.managed.client() })) this.doRefresh();
  }

  protected async openNutritionPreviewModal(nutrition: AssignedNutrition): Promise<void> {
    const result = await this.dialogs.open(NutritionDetailsModalComponent, {
      nutrition,
      isPreview: true,
      noEdit: true,
      clientManage: true,
    });
    // An update made in the preview is checked first, so it refreshes the list and ignores `next`.
    // A result with neither leaves everything unchanged.
    if (result?.isUpdate) this.doRefresh();
    else if (result?.next === 'edit') await this.openEditNutrition(nutrition);
    else if (result?.next === 'unassign') await this.openUnassignConfirmation(nutrition);
  }

  private async openEditNutrition(nutrition: AssignedNutrition): Promise<void> {
    // Without an id of its own, an assignment can't be told from another one of that day.
    const renew = () => this.days().nutritions.renew(nutrition);
    // Spreading an empty id adds nothing, so the dialog gets `renew` only for an assignment that
    // has its own id.
    const inputs = { nutrition, client: this.managed.client(), ...(nutrition.nutrition_assign_id && { renew }) };
    if (await this.dialogs.open(NutritionDetailsModalComponent, inputs)) this.doRefresh();
  }

  private async openUnassignConfirmation({ id, day, is_recurring }: AssignedNutrition): Promise<void> {
    const client = this.managed.client();
    // Passes on whether the plan recurs, and the answer says how far the removal reaches.
    const reach = await this.ask.confirm('remove', 'nutrition', client, !!is_recurring);
    // No answer means that nothing is sent.
    if (!reach) return;
    await this.run({
      removes: true,
      // The plan's `id` goes along with the day and the client to name the assignment. An empty
      // day is sent as null, and the reach as text: '1' when the recurring ones go too, otherwise
      // '0'.
      send: () =>
        this.trainingService.deleteTrainingItem({
          nutrition_id: id,
          assigned_date: day || null,
          client_id: client.id,
          is_recurring_deletion: reach.isRecurring ? '1' : '0',
        }),
      expect: 'success',
      done: 'Nutrition Plan has been removed',
      ...SERVER_TEXT_OR_TRY_AGAIN,
      stale: this.doRefresh,
    });
  }
}
