import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { DialogRef } from '../../feedback/dialog.service';
import { LoadedState } from '../../state/loaded-state';
import { StateService } from '../../state/state.service';
import { Hint } from '../display/hint.directive';
import { PullDown } from '../lists/pull-down';
import { Refreshable } from '../../page/refreshable';
import { Stale } from '../lists/stale.directive';
import { PlainPipe } from '../display/name.pipe';

/** Duration of a page transition. */
const LEAVING = 600;

/**
 * The frame of a page or a dialog: back arrow, title, content, and a footer button.
 * Buttons at the end of the header carry the attribute `end`, what stays below it while the content scrolls `below`,
 * further footer buttons `second`, and a note under them `foot`.
 */
@Component({
  selector: 'app-frame',
  imports: [
    Hint,
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSpinner,
    IonTitle,
    IonToolbar,
    PlainPipe,
    PullDown,
    Stale,
  ],
  providers: [{ provide: Refreshable, useExisting: Frame }],
  host: { class: 'ion-page', '[attr.title]': 'null', '[style.--under-add]': "addLabel() ? '76px' : null" },
  template: `
    @if (hasHead()) {
      <ion-header>
        <ion-toolbar>
          @if (hasBack()) {
            <ion-buttons slot="start">
              @if (hasCross()) {
                <ion-button (click)="goBack()" aria-label="Close"
                  ><ion-icon slot="icon-only" name="close-outline" aria-hidden="true"
                /></ion-button>
              } @else {
                <ion-button (click)="goBack()" aria-label="Back">
                  <ion-icon slot="icon-only" name="arrow-back-outline" aria-hidden="true" />
                </ion-button>
              }
            </ion-buttons>
          }
          <ion-title [class.main]="isMain()">
            <span role="heading" aria-level="1" aria-live="polite" tabindex="-1">{{ title() | plain }}</span>
            @if (subTitle(); as text) {
              <small class="one-line">{{ text | plain }}</small>
            }
          </ion-title>
          <ion-buttons slot="end" [class.balance]="hasBack()" [appStale]="isStale()"
            ><ng-content select="[end]"
          /></ion-buttons>
        </ion-toolbar>
        <ng-content select="[below]" />
      </ion-header>
    }
    <ion-content [scrollY]="isScrolled()">
      <app-pull-down slot="fixed" [reload]="refresh()" />
      <ng-content />
      <ng-content select="[slot=fixed]" />
      @if (addLabel(); as label) {
        @if (isScrolled()) {
          <div class="under-add"></div>
        }
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button [disabled]="isAddOff() || isStale()" (click)="add.emit()">
            <!-- Not on the button itself, where Ionic reads the label only once. -->
            <span class="add-icon" role="img" [attr.aria-label]="label"
              ><ion-icon [name]="addIcon()" aria-hidden="true"
            /></span>
          </ion-fab-button>
          @if (addCount(); as count) {
            <span class="add-count">{{ count }}</span>
          }
        </ion-fab>
      }
    </ion-content>
    @if (action() || hasFoot()) {
      <ion-footer>
        <ion-toolbar>
          <div class="buttons">
            <div class="contents" [attr.inert]="isStale() || state.globalState.isLoading ? '' : null">
              <ng-content select="[second]" />
            </div>
            @if (action(); as label) {
              @if (whyOff(); as reason) {
                <ion-button class="foot is-off" [color]="color()" [appHint]="reason">{{ label }}</ion-button>
              } @else {
                <ion-button
                  class="foot"
                  [color]="color()"
                  [disabled]="isOff() || slice()?.isInit === false || isStale() || state.globalState.isLoading"
                  (click)="state.globalState.isLoading || confirm.emit()"
                >
                  @if (state.globalState.isLoading) {
                    <ion-spinner name="crescent" aria-label="Please wait" />
                  } @else {
                    {{ label }}
                  }
                </ion-button>
              }
            }
          </div>
          <ng-content select="[foot]" />
        </ion-toolbar>
      </ion-footer>
    }
  `,
  styles: `
    ion-header {
      background: var(--surface);
    }

    /* Between its neighbours, and in two lines where one is too short. */
    ion-title {
      position: static;
      padding: 2px var(--space-2);
    }

    ion-title span {
      display: -webkit-box;
      overflow: hidden;
      line-height: 1.15;
      white-space: normal;
      text-wrap: balance;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }

    small {
      display: block;
      color: var(--ink-soft);
      font-size: min(var(--text-s), 18px);
      font-weight: 400;
      line-height: 1.3;
    }

    .balance {
      min-width: var(--touch);
    }

    .main {
      padding: 0 var(--space-3);
      font-size: min(var(--text-xl), 8vw);
      font-weight: 700;
      text-align: start;
    }

    /* As wide as the cards above. */
    ion-footer ion-toolbar {
      --padding-start: 0;
      --padding-end: 0;
      --padding-top: var(--space-2);
      --padding-bottom: var(--space-2);
    }

    .buttons {
      margin: 0 var(--gutter);
    }

    .contents {
      display: contents;
    }

    ion-fab {
      right: var(--gutter);
      bottom: var(--space-4);
    }

    .add-icon {
      display: flex;
      font-size: 28px;
    }

    .add-count {
      position: absolute;
      top: -4px;
      right: -4px;
      min-width: 22px;
      padding: 0 5px;
      color: var(--surface);
      font-size: 13px;
      font-weight: 700;
      line-height: 22px;
      text-align: center;
      background: var(--ink);
      border-radius: 11px;
      pointer-events: none;
    }

    /* Lets the last row scroll clear of the button. */
    .under-add {
      height: var(--under-add);
    }
  `,
})
export class Frame extends Refreshable implements OnInit {
  readonly title = input.required<string>();
  readonly subTitle = input('');
  /** Off for a page that shows inside the routed tabs of another. */
  readonly hasHead = input(true);
  readonly hasBack = input(true);
  /** Shows a close icon instead of the back arrow, for editors. */
  readonly hasCross = input(false, { transform: booleanAttribute });
  /** The label of the footer button. */
  readonly action = input<string>();
  readonly isOff = input(false);
  /**
   * What the frame stands for. Its footer button is off until that has loaded. Once a step has changed it, no button but
   * the way back takes taps until it has loaded again, just like the content.
   */
  readonly slice = input<LoadedState>();
  /** Why the button is disabled: a tap only shows this reason. */
  readonly whyOff = input('');
  /** The button destroys something. */
  readonly isDanger = input(false, { transform: booleanAttribute });
  /** Shows the footer without `action`, for its `second` buttons. */
  readonly hasFoot = input(false, { transform: booleanAttribute });
  readonly confirm = output();
  /** The accessible name of the floating add button. Without one there is no button. */
  readonly addLabel = input<string>();
  readonly addIcon = input('add-outline');
  /** A badge on the floating button; 0 shows none. */
  readonly addCount = input(0);
  readonly isAddOff = input(false);
  readonly add = output();
  /** Where the back arrow leads when there is no history. */
  readonly home = input('/tabs');
  /** Replaces what the back arrow does. */
  readonly back = input<() => unknown>();
  /** False where the content scrolls by itself, as slides do. */
  readonly isScrolled = input(true);

  readonly refresh = signal<(() => Promise<unknown>) | undefined>(undefined);
  protected readonly state = inject(StateService);
  private readonly dialog = inject(DialogRef, { optional: true });
  /** The pages of the tab bar have no way back, and room for their title. */
  protected readonly isMain = computed(() => !this.hasBack() && !this.dialog);
  protected readonly isStale = computed(() => !!this.slice()?.isStale);
  protected readonly color = computed(() => (this.isDanger() ? 'danger' : 'primary'));
  private readonly navigation = inject(NavController);
  private readonly content = viewChild(IonContent);
  private readonly leftAt = signal(0);

  constructor() {
    super();
    // A title may change while the dialog is open, from one exercise to the next.
    afterRenderEffect({ read: () => (this.title(), this.dialog?.nameAfterTitle()) });
  }

  ngOnInit(): void {
    // The hardware back button does what the arrow does, so that a selection the arrow keeps is not lost.
    const back = this.back();
    if (back) this.dialog?.replaceBack(back);
  }

  scrollToTop(): void {
    void this.content()?.scrollToTop(500);
  }

  goBack(): void {
    // A leaving page still receives taps, and a double tap would go back two pages.
    const now = Date.now();
    if (!this.dialog && now - this.leftAt() < LEAVING) return;
    this.leftAt.set(now);
    const back = this.back();
    if (back) back();
    else if (this.dialog) this.dialog.back();
    else void this.navigation.pop().then((isPopped) => isPopped || this.navigation.navigateBack(this.home()));
  }
}
