import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { NavParamsService } from '#core/page/nav-params.service';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { TextDirective } from '#core/ui/form/text.directive';
import { UserService } from '#session/data/user.service';
import { Submit } from '../widgets/submit.widget';

type Way = 'areaName' | 'businessName';

const MISSING: Readonly<Record<Way, string>> = {
  areaName: "Enter your trainer's client area name to search for",
  businessName: 'Enter a business name to search for',
};

/** Finds the business with which a new client wants to sign up. */
@Component({
  selector: 'app-trainer-info-confirm',
  imports: [Field, Frame, IonButton, Submit, TextDirective],
  template: `
    <app-frame title="Find my trainer" [back]="onBack">
      <form class="card" (send)="onSearch('areaName')">
        <app-field label='Search by your trainer&apos;s "client area name"' [isWrong]="error() === 'areaName'">
          <input
            autocomplete="off"
            autocapitalize="off"
            spellcheck="false"
            enterkeyhint="search"
            [(text)]="form.areaName"
          />
        </app-field>
        <ion-button expand="block" (click)="onSearch('areaName')">Search client area</ion-button>
        <p class="notify">If you don’t know what this is, ask your trainer</p>
      </form>
      <p class="or">or</p>
      <form class="card" (send)="onSearch('businessName')">
        <app-field label="Search by business name" [isWrong]="error() === 'businessName'">
          <input autocomplete="off" spellcheck="false" enterkeyhint="search" [(text)]="form.businessName" />
        </app-field>
        <ion-button expand="block" (click)="onSearch('businessName')">Search business name</ion-button>
      </form>
    </app-frame>
  `,
  styles: `
    .card {
      padding: var(--space-2) 0 var(--space-4);
    }

    ion-button {
      margin: var(--space-2) var(--space-4) 0;
    }

    .card .notify {
      margin-bottom: 0;
    }

    .or {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      margin: var(--space-4) var(--space-5);
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
      text-transform: uppercase;

      &::before,
      &::after {
        flex: 1;
        height: 1px;
        content: '';
        background: var(--line);
      }
    }
  `,
})
export class TrainerInfoConfirmPage {
  private readonly loader = inject(LoaderService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  protected readonly form = live<Record<Way, string>>({ areaName: '', businessName: '' });
  protected readonly error = signal<Way | undefined>(undefined);
  protected readonly onBack = () => this.navigation.navigateBack('/authentication-login');

  protected async onSearch(way: Way): Promise<void> {
    const searchStr = this.form[way].trim();
    this.error.set(searchStr ? undefined : way);
    if (!searchStr) return this.toast.danger(MISSING[way]);
    const isClientArea = way === 'areaName';
    const trainers = await this.loader.hold(() =>
      this.userService.getSignupClientDetails(searchStr, isClientArea, true),
    );
    if (!trainers.length) return;
    await this.navParams.open('/authentication-trainer-business', { trainers, searchStr, isClientArea });
  }
}

export const TrainerInfoConfirmPageModule: Routes = [{ path: '', component: TrainerInfoConfirmPage }];
