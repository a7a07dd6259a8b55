import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { ClientMembership } from '#core/models/services/client-membership';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { MembershipService } from '#services/data/membership.service';
import { Changed } from '../data/changes';
import { MembershipPaymentScheduleEventsComponent } from './membership-periods.widget';

/** Has the gateway collect the periods of a membership from the client's stored method. */
@Component({
  selector: 'app-membership-setup-linked-payment-schedule-component',
  imports: [Card, Choice, Field, Frame, MembershipPaymentScheduleEventsComponent],
  template: `
    <app-frame [title]="title()" [action]="title()" (confirm)="onSubmit()">
      <p class="notify">
        Are you sure you want to {{ title() }}? We will charge client Card within Membership payment terms:
      </p>
      <app-card>
        <app-field label="Payment category"
          ><app-choice [options]="categories()" [(chosen)]="paymentCategoryId"
        /></app-field>
      </app-card>
      <app-membership-payment-schedule-events [membership]="membership()" [client]="client()" />
    </app-frame>
  `,
})
export class MembershipSetupLinkedPaymentScheduleComponent {
  readonly membership = input.required<ClientMembership>();
  readonly client = input.required<Client>();
  readonly setLinkedStr = input('');
  /** Resolves with nothing unless the price is still the one that shows, or agreed to. */
  readonly checkPrice = input.required<() => Promise<unknown>>();
  readonly dialog = inject<DialogRef<Changed>>(DialogRef);

  private readonly categoryService = inject(PaymentCategoryService);
  private readonly membershipService = inject(MembershipService);
  private readonly run = injectRun();
  private readonly loaded = resource({ loader: () => this.categoryService.getAllWithDefault() });

  protected readonly title = computed(() => `Setup linked ${this.setLinkedStr()} payment schedule`);
  protected readonly categories = computed(() => optionsOf(this.loaded.hasValue() ? this.loaded.value() : []));
  protected readonly paymentCategoryId = signal('');

  protected async onSubmit(): Promise<void> {
    if (!(await this.checkPrice()())) return;
    await this.run({
      // A second schedule would collect every period twice.
      once: ['linked schedule', this.membership().id],
      send: () => this.membershipService.saveRecurringPayment(this.membership().id, this.paymentCategoryId()),
      expect: 'success',
      done: `Membership has been set linked ${this.setLinkedStr()} payment schedule`,
      refused: `Unable to setup linked ${this.setLinkedStr()} payment schedule`,
      changes: ['holdings', 'money', 'method'],
      next: () => this.dialog.close({ isChanges: true }),
    });
  }
}
