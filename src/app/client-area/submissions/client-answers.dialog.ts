import { Component, input } from '@angular/core';
import { Frame } from '#core/ui/layout/frame';
import { FormsOfClientComponent } from './forms-of-client.widget';

export interface NamedClient {
  readonly id: string;
  readonly first: string;
  readonly last: string;
}

@Component({
  selector: 'app-forms-of-client-modal',
  imports: [FormsOfClientComponent, Frame],
  template: `
    <app-frame
      [title]="'Form answers of ' + client().first + ' ' + client().last"
      [addLabel]="list.addLabel()"
      (add)="list.openAddNewAnswer()"
    >
      <app-forms-of-client #list [client]="client()" />
    </app-frame>
  `,
})
export class ClientAnswersDialog {
  readonly client = input.required<NamedClient>();
}
