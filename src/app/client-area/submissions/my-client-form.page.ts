import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { FormsOfClientComponent } from './forms-of-client.widget';

/** The signed-in client's own submissions. */
@Component({
  selector: 'app-setting-client-form',
  imports: [FormsOfClientComponent, Frame],
  template: `
    <app-frame title="Client Form" [back]="onBack" [addLabel]="list.addLabel()" (add)="list.openAddNewAnswer()">
      <app-forms-of-client #list [client]="client" />
    </app-frame>
  `,
})
export class SettingClientFormPage {
  private readonly navParams = inject(NavParamsService);

  protected readonly client = { id: inject(StateService).globalState.user.id };
  protected readonly onBack = () => this.navParams.backTo('/setting-menu');
}

export const ClientsFormPageModule: Routes = [{ path: '', component: SettingClientFormPage }];
