import { NgTemplateOutlet } from '@angular/common';
import { Component, contentChild, input, TemplateRef } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ItemState } from '../../state/item-state';
import { Face } from '../layout/face';
import { keepFresh } from './keep-fresh';
import { Placeholder } from './placeholder';

/** Shows one loaded record, in a template that is rendered once the record has arrived. A reload error shows above it. */
@Component({
  selector: 'app-loaded',
  imports: [Face, IonButton, NgTemplateOutlet, Placeholder],
  template: `
    @if (slice().isInit) {
      @if (slice().isFailed) {
        <p class="notify notify-danger inline" role="status">
          <span>{{ slice().failure }}</span>
          <ion-button size="small" fill="outline" color="danger" (click)="reload()">Try again</ion-button>
        </p>
      }
      <ng-container *ngTemplateOutlet="content()" />
    } @else if (slice().isFailed) {
      <app-face image="assets/img/list_failed.svg" [text]="slice().failure">
        <ion-button fill="outline" (click)="reload()">Try again</ion-button>
      </app-face>
    } @else {
      <app-placeholder [rows]="placeholders()" />
    }
  `,
  styles: `
    .notify {
      position: sticky;
      top: var(--space-2);
      z-index: 2;
      justify-content: space-between;
    }
  `,
})
export class Loaded<T, R> {
  readonly slice = input.required<ItemState<T, R>>();
  /** `isForced` is true when the user pulled down. */
  readonly load = input.required<(isForced: boolean) => Promise<T>>();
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
