import { Component, input } from '@angular/core';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { RefresherCustomEvent } from '@ionic/core/components';

/** Pull to refresh. Renders nothing until there is something to reload. */
@Component({
  selector: 'app-pull-down',
  imports: [IonRefresher, IonRefresherContent],
  template: `
    @if (reload(); as load) {
      <ion-refresher slot="fixed" (ionRefresh)="pull($event, load)"><ion-refresher-content /></ion-refresher>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PullDown {
  readonly reload = input<() => Promise<unknown>>();

  protected async pull(event: RefresherCustomEvent, load: () => Promise<unknown>): Promise<void> {
    await load().finally(() => event.target.complete());
  }
}
