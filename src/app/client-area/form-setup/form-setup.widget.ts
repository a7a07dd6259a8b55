import { Component, computed, inject, input, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClientAreaService } from '#core/data/client-area.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { toBit } from '#core/format/checks';
import { ClientForm } from '#core/models/forms/client-forms';
import { ClientAreaFields } from '#core/models/settings/client-area-settings';
import { listState } from '#core/state/list-state';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { injectBusinessName } from '#forms/data/business-name';
import { allPreferences, CommunicationPreferencesGrid } from '#forms/widgets/communication-preferences.widget';
import { ClientFormsComponent } from './client-forms.widget';
import { SignupFormCustomModalComponent } from './signup-fields.dialog';

/** What clients fill in: the fields of the sign-up, the named forms, and the block of preferences. */
@Component({
  selector: 'app-form-setup',
  imports: [Card, ClientFormsComponent, CommunicationPreferencesGrid, Hint, IonIcon, ListRow, Switch],
  template: `
    <app-card heading="Sign up form">
      <button
        end
        type="button"
        class="icon-button"
        aria-label="More information"
        appHint="The details that new clients enter when they sign up"
      >
        <ion-icon name="information-circle-outline" aria-hidden="true" />
      </button>
      <app-list-row
        icon="person-add-outline"
        title="Edit default client sign up form"
        isButton
        (open)="openSignupFields()"
      />
    </app-card>
    <app-client-forms [forms]="forms" [needAddCommunicationPref]="hasPreferences()" />
    <app-card>
      <app-switch
        label="Add Communication Preferences"
        [checked]="hasPreferences()"
        (checkedChange)="setPreferences($event)"
      />
    </app-card>
    @if (hasPreferences()) {
      <app-card heading="Communication Preferences">
        <app-communication-preferences isLocked [preferences]="sample" [business]="businessName()" />
      </app-card>
    }
  `,
})
export class FormSetupComponent {
  /** The page's live record: a switch saved here must show there too, or the page's next save would undo it. */
  readonly settings = input.required<Pick<ClientAreaFields, 'need_add_communication_preferences'>>();

  private readonly clientAreaService = inject(ClientAreaService);
  private readonly dialogs = inject(DialogService);
  private readonly run = injectRun();
  private readonly list = viewChild.required(ClientFormsComponent);

  protected readonly forms = listState<ClientForm>({ pageSize: 0, timeRefresh: 0 });
  protected readonly sample = allPreferences();
  protected readonly businessName = injectBusinessName();
  protected readonly hasPreferences = computed(() => !!this.settings().need_add_communication_preferences);

  readonly openAddNewForm = () => this.list().openBuilder();
  protected readonly openSignupFields = () => this.dialogs.open(SignupFormCustomModalComponent);

  protected async setPreferences(isOn: boolean): Promise<void> {
    const value = (this.settings().need_add_communication_preferences = toBit(isOn));
    const saved = await this.run({
      send: () => this.clientAreaService.saveMyWebsiteSettings('need_add_communication_preferences', value),
      done: 'Changes has been saved',
      refused: DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
    });
    if (!saved) this.settings().need_add_communication_preferences = toBit(!isOn);
  }
}
