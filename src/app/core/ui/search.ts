import { Component, input, model } from '@angular/core';
import { IonSearchbar, IonToolbar } from '@ionic/angular';

/** The search box of a list or a picker. A list that asks the service waits half a second: `[debounce]="500"`. */
@Component({
  selector: 'app-search',
  imports: [IonSearchbar, IonToolbar],
  template: `
    <ion-toolbar>
      <ion-searchbar
        showCancelButton="focus"
        [debounce]="debounce()"
        [value]="text()"
        (ionInput)="text.set($event.detail.value ?? '')"
        (ionCancel)="text.set('')"
      />
    </ion-toolbar>
  `,
})
export class Search {
  readonly text = model.required<string>();
  readonly debounce = input(0);
}
