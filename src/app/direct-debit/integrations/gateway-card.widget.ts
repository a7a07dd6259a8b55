/*
 * Draws the common frame of a provider's card: logo, status line, links, a collapsible options
 * panel and a button to learn more. The parent supplies the state through inputs and the options
 * as projected content, and hears only that connecting or disconnecting was asked for. The frame
 * changes no settings itself, so `isConnected` stays as it is until the parent passes another
 * value. While `disabled` is set the whole host is inert, which blocks every button in it.
 */
import { Component, inject, input, model, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService, Question } from '#core/feedback/alert.service';
import { openOutside } from '#core/native/open-outside';
import { Provider } from './providers';

/** The frame of a provider's card. Its content is the options panel; what is marked `links` replaces the usual links. */
@Component({
  selector: 'app-gateway-card',
  imports: [IonButton, IonIcon],
  host: {
    class: 'card',
    role: 'group',
    '[attr.aria-label]': 'provider().title',
    '[attr.inert]': 'disabled() ? "" : null',
  },
  template: `
    @let about = provider();
    <div class="head">
      <button class="logo" (click)="openOutside(about.learnMore)">
        <img [src]="about.logo" [alt]="'About ' + about.title" />
      </button>
      <h2>{{ about.title }}</h2>
      <p class="text-soft">{{ about.tagline }}</p>
      @if (status()) {
        <p class="status" [attr.data-tone]="isConnected() ? 'success' : 'danger'">
          <ion-icon [name]="isConnected() ? 'checkmark-circle-outline' : 'warning-outline'" aria-hidden="true" />{{
            status()
          }}
        </p>
      }
    </div>
    @if (isConnected()) {
      <div class="links">
        <ng-content select="[links]">
          <ion-button fill="clear" (click)="optionActive.set(!optionActive())">
            Options<ion-icon
              slot="end"
              [name]="optionActive() ? 'chevron-up-outline' : 'chevron-down-outline'"
              aria-hidden="true"
            />
          </ion-button>
          <ion-button fill="clear" color="danger" (click)="onDisconnect()">Disconnect</ion-button>
        </ng-content>
      </div>
    } @else if (connectLabel()) {
      <ion-button expand="block" (click)="connect.emit()"
        ><ion-icon slot="start" name="add-outline" aria-hidden="true" />{{ connectLabel() }}</ion-button
      >
    }
    @if (optionActive()) {
      <div class="options"><ng-content /></div>
    }
    <ion-button expand="block" fill="outline" (click)="openOutside(about.learnMore)">Learn more</ion-button>
  `,
  styles: `
    :host {
      --inset: 0;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-2);
      padding: var(--space-4);
    }

    :host([inert]) {
      opacity: 0.45;
    }

    h2,
    p {
      margin: 0;
      overflow-wrap: anywhere;
    }

    h2 {
      font-size: var(--text-l);
      font-weight: 600;
    }

    .logo {
      min-height: var(--touch);
      padding: 0;
      background: none;
    }

    img {
      height: 28px;
    }

    .status {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      margin-top: var(--space-2);
      color: var(--tone);
      font-weight: 500;
    }

    .status ion-icon {
      flex: none;
      font-size: 20px;
    }

    .links {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-around;
    }

    .options {
      padding: var(--space-2) 0;
      border-block: 1px solid var(--line);
    }
  `,
})
export class GatewayCard {
  readonly provider = input.required<Provider>();
  readonly disabled = input(false);
  readonly isConnected = input.required<boolean>();
  /**
   * An empty or absent text hides the status line. With a text, `isConnected` picks the tone and
   * icon, so a text on an unconnected card reads as a warning.
   */
  readonly status = input<string>();
  /**
   * Left empty, an unconnected card offers no connect button.
   */
  readonly connectLabel = input('');
  /** Asked before `disconnect` is emitted. */
  readonly question = input<Question>({});
  /**
   * A model, so that a parent can open the panel too. One that projects its own `links` replaces
   * the Options button and then has to toggle this itself. Angular creates the projected options
   * even while the panel is closed, so closing it does not reset their state.
   */
  readonly optionActive = model(false);
  readonly connect = output();
  readonly disconnect = output();

  private readonly alert = inject(AlertService);
  /**
   * Templates reach only members of the class, hence the field for an imported function.
   */
  protected readonly openOutside = openOutside;

  protected async onDisconnect(): Promise<void> {
    // The question is read at the press, so it is the parent's latest. Declining it emits nothing
    // and leaves the card unchanged.
    if (await this.alert.confirm(this.question())) this.disconnect.emit();
  }
}
