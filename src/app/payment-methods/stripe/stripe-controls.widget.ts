import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Card } from '#core/ui/layout/card';
import { getCardImage } from '#payments/data/card-brand';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { STRIPE_UNREACHABLE, StripeService, TokenAnswer } from './stripe.service';

const LONGEST_MOUNT = 3000;

/** Stripe's card field, and the saving of its token. */
@Component({
  selector: 'app-payment-gateway-stripe-controls-component',
  imports: [Card, IonButton],
  template: `
    <app-card isPadded>
      <p class="inline">
        @for (brand of BRANDS; track brand) {
          <img height="28" [src]="getCardImage(brand)" [alt]="brand" />
        }
      </p>
      <div [hidden]="isUnreachable()" [class.has-error]="error()">
        <div #container id="card-info" class="control" [class.card-error]="error()"></div>
      </div>
      @if (error()) {
        <p class="text-danger text-small" role="status">{{ error() }}</p>
      }
      @if (isUnreachable()) {
        <ion-button expand="block" fill="outline" (click)="mount()">Try again</ion-button>
      }
    </app-card>
  `,
  styles: `
    .control {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-items: center;
    }
  `,
})
export class PaymentGatewayStripeControlsComponent {
  readonly clientId = input.required<string>();
  readonly publicKey = input<string>();
  /** The new card's token id. */
  readonly triggerClose = output<string>();

  protected readonly BRANDS = ['Visa', 'MasterCard', 'American Express'];
  protected readonly getCardImage = getCardImage;
  protected readonly error = signal('');
  protected readonly isUnreachable = signal(false);

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly createToken = signal<(() => Promise<TokenAnswer>) | undefined>(undefined);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly stripeService = inject(StripeService);
  private readonly life = inject(DestroyRef);
  private readonly loader = inject(LoaderService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();

  constructor() {
    afterNextRender(() => void this.mount());
  }

  async onSave(): Promise<void> {
    const once = ['card', this.clientId()] as const;
    if (!(await this.run.mayRepeat(once))) return;
    await this.loader.hold(async () => {
      const answer = await this.createToken()?.().catch(() => undefined);
      const id = answer?.token?.id;
      if (!id) return this.toast.danger(answer?.error?.message || STRIPE_UNREACHABLE);
      await this.run({
        once,
        send: () => this.paymentGatewayService.saveStripeCard(this.clientId(), id),
        expect: 'present',
        done: 'Card has been added successfully',
        refused: (error) => error || 'Unable to add new card',
        changes: ['method'],
        next: () => this.triggerClose.emit(id),
      });
    });
  }

  protected async mount(): Promise<void> {
    this.error.set('');
    this.isUnreachable.set(false);
    try {
      await this.loader.hold(() => this.showField());
    } catch {
      this.error.set(STRIPE_UNREACHABLE);
      this.isUnreachable.set(true);
    }
  }

  private async showField(): Promise<void> {
    const stripe = await this.stripeService.setPublishableKey(this.publicKey() ?? '');
    if (this.life.destroyed) return;
    // Below 16px an iPhone zooms into the field.
    const card = stripe.elements().create('card', { style: { base: { fontSize: '16px' } } });
    this.life.onDestroy(() => card.destroy());
    card.on('change', ({ error }) => this.error.set(error?.message ?? ''));
    await new Promise((resolve) => {
      card.on('ready', resolve);
      card.mount(this.container().nativeElement);
      setTimeout(resolve, LONGEST_MOUNT);
    });
    this.createToken.set(() => stripe.createToken(card));
  }
}
