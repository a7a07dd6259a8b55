import { booleanAttribute, Component, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { Hint } from '../display/hint.directive';

export interface Tab {
  readonly key: string;
  readonly title: string;
  /** Shown beside the title, unless it is 0. */
  readonly count?: number;
  /** Behind an info icon beside the title of a first-level tab. */
  readonly tooltip?: string;
  readonly disabled?: boolean;
}

/** The tabs without their content: of `app-tabbed`, or `below` the header of a page that switches its content itself. */
@Component({
  selector: 'app-tab-strip',
  imports: [Hint, IonIcon, IonLabel, IonSegment, IonSegmentButton],
  template: `
    @if (isSecondLevel()) {
      <div role="tablist">
        @for (tab of tabs(); track tab.key) {
          <button
            type="button"
            role="tab"
            [disabled]="tab.disabled"
            [attr.aria-selected]="tab.key === active()"
            (click)="active.set(tab.key)"
          >
            {{ tab.title }}
            @if (tab.count) {
              <span class="count">{{ tab.count }}</span>
            }
          </button>
        }
      </div>
    } @else {
      <ion-segment [scrollable]="true" [value]="active()" (ionChange)="active.set('' + $event.detail.value)">
        @for (tab of tabs(); track tab.key) {
          <ion-segment-button [value]="tab.key" [disabled]="!!tab.disabled">
            <ion-label>
              {{ tab.title }}
              @if (tab.count) {
                <span class="count">{{ tab.count }}</span>
              }
              @if (tab.tooltip; as text) {
                <ion-icon name="information-circle-outline" aria-hidden="true" [appHint]="text" />
              }
            </ion-label>
          </ion-segment-button>
        }
      </ion-segment>
    }
  `,
  styles: `
    :host {
      display: flow-root;
      flex: none;
      background: var(--surface);
    }

    /* Equal tabs, but none narrower than its title: the strip scrolls before a title is cut. */
    ion-segment {
      grid-auto-columns: minmax(max-content, 1fr);
      width: auto;
      margin: var(--space-2) var(--gutter);
    }

    /* A shadow at either edge shows that there is more. At the end of the tabs, which scroll with it, a cover hides it. */
    ion-segment,
    div {
      --shade: rgb(40 43 49 / 18%);
      --cover: var(--background) 40%, transparent;
      background:
        linear-gradient(to right, var(--cover)) left / 48px 100% local,
        linear-gradient(to left, var(--cover)) right / 48px 100% local,
        linear-gradient(to right, var(--shade), transparent) left / 20px 100%,
        linear-gradient(to left, var(--shade), transparent) right / 20px 100%,
        var(--background);
      background-repeat: no-repeat;
    }

    ion-icon {
      font-size: 18px;
      vertical-align: middle;
      pointer-events: auto;
    }

    div {
      --background: var(--surface);
      display: flex;
      padding: 0 var(--gutter);
      overflow: auto hidden;
      border-bottom: 1px solid var(--line);
      scrollbar-width: none;
    }

    button {
      flex: none;
      min-height: var(--touch);
      padding: 0 var(--space-2);
      color: var(--ink-soft);
      font: inherit;
      font-size: min(1em, 20px);
      font-weight: 500;
      background: none;
      border-bottom: 2px solid transparent;
      outline-offset: -2px;
    }

    button[aria-selected='true'] {
      color: var(--ink);
      border-color: var(--brand-ink);
    }
  `,
})
export class TabStrip {
  readonly tabs = input.required<readonly Tab[]>();
  readonly active = model.required<string>();
  /** Underlined, for tabs within a tab. */
  readonly isSecondLevel = input(false, { transform: booleanAttribute });
}
