import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { plainText } from '#core/format/plain-text';
import { CommunicationPreferences } from '#core/models/clients/client-notifications';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { FormAnswersService } from '#forms/data/form-answers.service';
import { CommunicationPreferencesGrid } from '#forms/widgets/communication-preferences.widget';

/** How the business may contact the signed-in client. */
@Component({
  selector: 'app-my-communication-preferences',
  imports: [Card, CommunicationPreferencesGrid, Frame, Loaded],
  template: `
    <app-frame
      title="Communication Preferences"
      action="Save"
      home="/setting-menu"
      [slice]="draft.slice"
      (confirm)="onSave()"
    >
      <app-loaded [slice]="draft.slice" [load]="draft.load" [placeholders]="4">
        <ng-template>
          <app-card><app-communication-preferences [preferences]="draft.record()" [business]="business" /></app-card>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class MyCommunicationPreferencesPage {
  private readonly formAnswers = inject(FormAnswersService);
  private readonly navParams = inject(NavParamsService);
  private readonly user = inject(StateService).globalState.user;

  protected readonly business = plainText(this.user.business_name || `${this.user.first} ${this.user.last}`);
  protected readonly draft = injectDraft<CommunicationPreferences>({
    load: async () => ({ ...dataOf(await this.formAnswers.getCommunicationPreferences(this.user.id)) }),
  });

  protected onSave(): void {
    void this.draft.save({
      send: (preferences) => this.formAnswers.saveCommunicationPreferences({ ...preferences, client_id: this.user.id }),
      expect: 'success',
      done: 'Your communication preferences has been saved!',
      refused: DEFAULT_ERROR_MESSAGE,
      next: () => this.navParams.backTo('/setting-menu'),
    });
  }
}

export const CommunicationPreferencesPageModule: Routes = [{ path: '', component: MyCommunicationPreferencesPage }];
