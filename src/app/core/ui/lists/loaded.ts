import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, contentChild, input, TemplateRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ItemState } from '../../state/item-state';
import { Face } from '../layout/face';
import { keepFresh } from '../../page/keep-fresh';
import { Placeholder } from './placeholder';
import { ReloadFailed } from './reload-failed';
import { Stale } from './stale.directive';

/** Shows one loaded record, in a template that is rendered once the record has arrived. A reload error shows above it. */
@Component({
  selector: 'app-loaded',
  imports: [Face, IonButton, NgTemplateOutlet, Placeholder, ReloadFailed, Stale],
  template: `
    @if (slice().isInit) {
      @if (slice().isFailed) {
        <app-reload-failed [text]="slice().failure" (again)="reload()" />
      }
      <div class="content" [appStale]="!isReadOnly() && slice().isStale">
        <ng-container *ngTemplateOutlet="content()" />
      </div>
    } @else if (slice().isFailed) {
      <app-face image="assets/img/list_failed.svg" [text]="slice().failure">
        <ion-button fill="outline" (click)="reload()">Try again</ion-button>
      </app-face>
    } @else {
      <app-placeholder [rows]="placeholders()" />
    }
  `,
  styles: `
    .content {
      display: contents;
    }
  `,
})
export class Loaded<T> {
  readonly slice = input.required<ItemState<T>>();
  /** `isForced` is true when the user pulled down. */
  readonly load = input.required<(isForced: boolean) => Promise<T>>();
  /** The content changes nothing on the server, so it can be used even while it is stale. */
  readonly isReadOnly = input(false, { transform: booleanAttribute });
  /** How many rows are expected. */
  readonly placeholders = input(6);
  /** Off for the second record of a page: a pull reloads only one. */
  readonly canPull = input(true);

  protected readonly content = contentChild.required(TemplateRef);
  protected readonly reload = (isForced = false) => this.slice().load(() => this.load()(isForced));

  constructor() {
    keepFresh(this.slice, this.reload, this.canPull);
  }
}
