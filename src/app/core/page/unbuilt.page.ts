import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Face } from '../ui/layout/face';
import { Frame } from '../ui/layout/frame';

/** Stands in for a page that has no code yet, so that every menu already leads somewhere. */
@Component({
  selector: 'app-unbuilt',
  imports: [Face, Frame],
  template: `
    <app-frame [title]="title()" [hasBack]="!isTab">
      <app-face image="assets/img/list_empty.svg" text="This screen is on its way." />
    </app-frame>
  `,
})
export class UnbuiltPage {
  /** The name of the page's routes, such as "EventCheckInPageModule". */
  readonly screen = input('Korvane');
  protected readonly isTab = inject(Router).url.startsWith('/tabs');
  protected readonly title = computed(() =>
    this.screen()
      .replace(/(Page)?Module$/, '')
      .replace(/(?<=[a-z])(?=[A-Z])/g, ' '),
  );
}
