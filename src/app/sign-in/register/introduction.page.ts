import { Component, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';

const SLIDES = [
  {
    image: 'calendar',
    title: ['Calendar', 'Scheduling'],
    text: ['Easily manage your busy schedule and', 'bookings with the Calendar'],
  },
  {
    image: 'payments',
    title: ['Payment', 'Processing'],
    text: [
      'Collecting payments from your clients is',
      'a breeze, our payment systems accept',
      'Creditcards & Direct Debiting',
    ],
  },
  {
    image: 'clients',
    title: ['Client', 'Management'],
    text: ['Track client information and their results.', 'Clients can login to view shared info &', 'pay you online'],
  },
  {
    image: 'classes',
    title: ['Online Class', 'Bookings'],
    text: ['Publish your group classes online so your', 'clients can view the upcoming schedule &', 'book online'],
  },
  {
    image: 'packages',
    title: ['Packages &', 'Memberships'],
    text: ['Setup and sell your own Package &', 'Membership offerings'],
  },
  {
    image: 'reminders',
    title: ['Reminders'],
    text: [
      'Reduce no-shows by setting up automatic text SMS messages and emails to remind your clients about their upcoming bookings with you',
    ],
  },
] as const;
const SLIDE_DURATION = 4000;

/** Six slides about the app, which advance by themselves until the user touches them. */
@Component({
  selector: 'app-authentication-introduction',
  imports: [IonButton, IonContent, IonFooter, IonToolbar],
  host: { class: 'ion-page' },
  template: `
    <ion-content [scrollY]="false">
      <div
        class="deck"
        #deck
        role="group"
        aria-label="Introduction"
        tabindex="0"
        (scroll)="follow(deck)"
        (pointerdown)="stop()"
        (keydown)="stop()"
      >
        @for (slide of slides; track slide.image) {
          <section>
            <img [src]="'assets/img/introduction/' + slide.image + '.svg'" alt="" width="280" height="210" />
            <h1>{{ slide.title.join(' ') }}</h1>
            <p>{{ slide.text.join(' ') }}</p>
          </section>
        }
      </div>
      <div class="pager" aria-hidden="true">
        @for (slide of slides; track slide.image; let index = $index) {
          <i [class.active]="index === active()"></i>
        }
      </div>
    </ion-content>
    <ion-footer (click)="gotoDashboard()">
      <ion-toolbar>
        <ion-button color="primary" expand="block" class="skip">Skip to dashboard</ion-button>
      </ion-toolbar>
    </ion-footer>
  `,
  styles: `
    ion-content {
      --background: var(--surface);
    }

    .deck {
      display: flex;
      height: 100%;
      overflow-x: auto;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }

    section {
      display: flex;
      flex: none;
      flex-direction: column;
      gap: var(--space-4);
      align-items: center;
      justify-content: center;
      width: 100%;
      padding: var(--space-5);
      text-align: center;
      scroll-snap-align: center;
    }

    img {
      max-width: 100%;
    }

    h1 {
      max-width: 12ch;
      margin: var(--space-4) 0 0;
      font-size: 1.75rem;
      font-weight: 700;
    }

    p {
      max-width: 36ch;
      min-height: 6em;
      margin: 0;
      color: var(--ink-soft);
      text-wrap: balance;
    }

    .pager {
      position: absolute;
      right: 0;
      bottom: var(--space-5);
      left: 0;
      display: flex;
      gap: var(--space-2);
      justify-content: center;
    }

    i {
      width: 8px;
      height: 8px;
      background: var(--line);
      border-radius: 4px;
      transition: width 0.2s;
    }

    .active {
      width: 22px;
      background: var(--brand-fill);
    }

    .skip {
      margin: var(--space-2) var(--gutter);
      text-transform: uppercase;
    }
  `,
})
export class AuthenticationIntroductionPage {
  private readonly navigation = inject(NavController);
  private readonly deck = viewChild.required<ElementRef<HTMLElement>>('deck');
  private readonly timer = setInterval(() => this.showNext(), SLIDE_DURATION);

  protected readonly slides = SLIDES;
  protected readonly active = signal(0);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  protected follow({ scrollLeft, clientWidth }: HTMLElement): void {
    this.active.set(Math.round(scrollLeft / clientWidth));
  }

  protected stop(): void {
    clearInterval(this.timer);
  }

  protected gotoDashboard(): void {
    void this.navigation.navigateRoot('/tabs');
  }

  private showNext(): void {
    const { nativeElement } = this.deck();
    const next = (this.active() + 1) % SLIDES.length;
    nativeElement.scrollTo({ left: next * nativeElement.clientWidth, behavior: 'smooth' });
  }
}

export const AuthenticationIntroductionPageModule: Routes = [{ path: '', component: AuthenticationIntroductionPage }];
