/*
 * Draws a logo and a heading above the projected content, on colours taken from CSS variables. A
 * dark brand puts `is-dark` on the host, which redefines the shared variables, so projected parts
 * that read them change colour without knowing the brand. `--login-color`, `--login-background`
 * and `--login-ink` are not defined here and must be inherited. `.page` fills the height, and the
 * automatic top margin of `.foot` takes up what is spare; the card of a wide window gives up both.
 * That card starts at half the height less 340px, so 110px down in a window of 900px, but no
 * higher than `--space-6`.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '#core/state/state.service';

/** The frame of the login pages, with the brand's logo and colours. Content marked `foot` goes to the bottom. */
@Component({
  selector: 'app-brand-frame',
  imports: [IonContent],
  host: { class: 'ion-page', '[class.is-dark]': 'state.brand.isDark' },
  template: `
    <ion-content>
      <div class="page">
        <img class="logo" [src]="state.brand.logo" alt="" />
        <h1>Sign in</h1>
        <ng-content />
        <div class="foot"><ng-content select="[foot]" /></div>
      </div>
    </ion-content>
  `,
  styles: `
    :host {
      --ink: var(--login-ink);
    }

    /* With a dark brand, everything inside uses the brand's two colours. */
    :host(.is-dark) {
      --ink: var(--login-color);
      --ink-soft: color-mix(in srgb, var(--login-color), var(--login-background) 20%);
      --line: color-mix(in srgb, var(--login-color), var(--login-background) 65%);
      --line-strong: var(--ink-soft);
      --danger: #ff9da3;
      --danger-background: color-mix(in srgb, var(--danger), var(--login-background) 80%);
      --surface: color-mix(in srgb, var(--login-color), var(--login-background) 92%);
      --brand-color: var(--login-color);
      --brand-ink: var(--login-color);
      --ion-color-primary: var(--login-color);
      --ion-color-primary-contrast: var(--login-background);
      --ion-color-primary-shade: var(--ink-soft);
      --ion-color-primary-tint: var(--ink-soft);
    }

    ion-content {
      --background: var(--login-background);
    }

    .page {
      display: flex;
      flex-direction: column;
      max-width: 440px;
      min-height: 100%;
      margin: 0 auto;
      padding: calc(env(safe-area-inset-top) + var(--space-6)) 0 calc(env(safe-area-inset-bottom) + var(--space-4));
      color: var(--ink);
    }

    .logo {
      align-self: center;
      width: auto;
      max-width: 70%;
      height: 56px;
      margin: var(--space-5) 0 var(--space-6);
      object-fit: contain;
    }

    /* All of the page fits on a small phone. */
    @media (max-height: 600px) {
      .logo {
        margin: 0 0 var(--space-4);
      }
    }

    h1 {
      margin: 0 var(--space-4) var(--space-3);
      font-size: 1.625rem;
      font-weight: 700;
    }

    .foot {
      margin: auto 0 0;
      padding: var(--space-4) var(--space-4) 0;
    }

    /* In a wide window, a card on the brand's colours. */
    @media (min-width: 768px) and (min-height: 700px) {
      ion-content {
        --background:
          radial-gradient(circle at 12% 15%, color-mix(in srgb, var(--brand-color), transparent 62%), transparent 46%),
          radial-gradient(
            circle at 88% 85%,
            color-mix(in srgb, var(--brand-second-color), transparent 58%),
            transparent 46%
          ),
          var(--login-background);
      }

      .page {
        min-height: 0;
        margin: max(var(--space-6), 50vh - 340px) auto var(--space-6);
        padding: var(--space-5) var(--space-4) var(--space-5);
        background: var(--login-background);
        border-radius: 24px;
        box-shadow:
          0 2px 6px rgb(40 43 49 / 6%),
          0 24px 64px rgb(40 43 49 / 16%);
      }

      .foot {
        margin: var(--space-4) 0 0;
      }
    }
  `,
})
export class BrandFrame {
  /**
   * Protected rather than private, because the template and the host binding read it. Both go
   * straight to the properties of `brand`, so a brand has to be set before this frame is first
   * rendered; reading `logo` of an undefined brand would throw and leave the login page blank.
   */
  protected readonly state = inject(StateService);
}
