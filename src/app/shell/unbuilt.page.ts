import { Component, computed, input } from '@angular/core';
import { Routes } from '@angular/router';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';

/** Stands in for a page that has no code yet, so that every menu already leads somewhere. */
@Component({
  selector: 'app-unbuilt',
  imports: [Face, Frame],
  template: `
    <app-frame [title]="title()" [hasBack]="!isTab()">
      <app-face image="assets/img/list_empty.svg" text="This screen is on its way." />
    </app-frame>
  `,
})
export class UnbuiltPage {
  /** The name of the page's routes, such as "EventCheckInPageModule". */
  readonly screen = input('Korvane');
  readonly isTab = input(false);
  protected readonly title = computed(() =>
    this.screen()
      .replace(/(Page)?Module$/, '')
      .replace(/(?<=[a-z])(?=[A-Z])/g, ' '),
  );
}

export const UnbuiltPageModule: Routes = [{ path: '**', component: UnbuiltPage }];
