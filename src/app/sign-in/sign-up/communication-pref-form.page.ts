import { Component, computed, inject, input } from '@angular/core';
import { Frame } from '#core/ui/layout/frame';
import { ClientSignUpService } from './client-sign-up.service';
import { CommunicationPreferencesGrid } from '#forms/widgets/communication-preferences.widget';

/** How a new client wants to hear of the business: the last screen of a sign-up. */
@Component({
  selector: 'app-communication-pref-form',
  imports: [CommunicationPreferencesGrid, Frame],
  template: `
    <app-frame
      title="Communication Preferences"
      [back]="onBack"
      action="Create account"
      (confirm)="clientSignUpService.goOn(step())"
    >
      <div class="card">
        <app-communication-preferences
          [preferences]="clientSignUpService.signUp().communicationPreferences"
          [business]="businessName() ?? ''"
        />
      </div>
    </app-frame>
  `,
})
export class CommunicationPrefFormPage {
  readonly businessName = input<string>();

  protected readonly clientSignUpService = inject(ClientSignUpService);
  protected readonly step = computed(() => this.clientSignUpService.signUp().steps.at(-1));
  protected readonly onBack = () => this.clientSignUpService.goBack(this.step());
}
