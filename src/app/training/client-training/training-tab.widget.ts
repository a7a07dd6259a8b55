import { Component, input, model } from '@angular/core';
import { Tab, TabStrip } from '#core/ui/layout/tab-strip';

/** A tab of the training page: its sub-tabs, with buttons (`end`) beside them, over a frame without a head. */
@Component({
  selector: 'app-training-tab',
  imports: [TabStrip],
  host: { class: 'ion-page' },
  template: `
    <div class="band">
      <app-tab-strip isSecondLevel [tabs]="tabs()" [(active)]="active" />
      <ng-content select="[end]" />
    </div>
    <div class="rest"><ng-content /></div>
  `,
  styles: `
    .band {
      display: flex;
      padding-inline: var(--gutter) calc(var(--gutter) - var(--space-3));
      background: var(--surface);
      box-shadow: inset 0 -1px var(--line);
    }

    app-tab-strip {
      --gutter: 0px;
      flex: 1;
      min-width: 0;
    }

    .rest {
      position: relative;
      flex: 1;
    }
  `,
})
export class TrainingTab {
  readonly tabs = input.required<readonly Tab[]>();
  readonly active = model.required<string>();
}
