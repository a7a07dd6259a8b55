/*
 * Keeps a working list of a service's discounts, in which each can be ticked, unassigned or joined
 * by one from a second dialog. The list starts from `discounts`, and `leave` hands it back to the
 * opener. A tick is shown first and sent afterwards, while assigning and unassigning change the
 * list in the `then` step of their request. For a service without an id, ticks stay local, but the
 * other two still call the server.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isSameId } from '#core/base/records-by-id';
import { ServiceType } from '#core/data/service-cate.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isTrue, toBit } from '#core/format/checks';
import { ServiceDiscount } from '#core/models/services/purchasing';
import { ApiReply, orEmpty } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { Tick } from '#core/ui/form/tick';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { DiscountService } from '../data/discount.service';
import { codeText, Purchasable } from '../data/purchasing';
import { DiscountsForServiceComponent } from './assign-discount.dialog';

/** The discounts of one service. For a saved template every change is stored at once, without the editor's save. */
@Component({
  selector: 'app-services-promo-code-multi-selection',
  imports: [Card, Frame, IonButton, Tick],
  template: `
    <app-frame title="Select discounts" [back]="leave" addLabel="Assign discount" (add)="assign()">
      @if (discountsOfService().length) {
        <app-card>
          @for (row of discountsOfService(); track row.id) {
            <app-tick [label]="labelOf(row)" [checked]="isTrue(row.is_enabled)" (checkedChange)="enable(row, $event)">
              <ion-button end fill="clear" color="danger" (click)="unassign(row)">Unassign</ion-button>
            </app-tick>
          }
        </app-card>
      } @else {
        <p class="notify">No discount selected</p>
      }
    </app-frame>
  `,
})
export class ServicesPromoCodeMultiSelectionComponent {
  readonly type = input.required<ServiceType>();
  readonly service = input.required<Purchasable>();
  readonly discounts = input<readonly ServiceDiscount[]>([]);
  readonly dialog = inject<DialogRef<{ readonly discounts: readonly ServiceDiscount[] }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly discountService = inject(DiscountService);
  private readonly state = inject(StateService);
  private readonly run = injectRun();
  /**
   * A falsy id becomes undefined, so requests for a new service carry its type but no id.
   */
  private readonly target = computed(() => ({ service_id: this.service().id || undefined, service_type: this.type() }));

  protected readonly isTrue = isTrue;
  /**
   * A writable copy: edits here leave the input alone, but a new value of `discounts` would
   * replace them.
   */
  protected readonly discountsOfService = linkedSignal(this.discounts);
  /**
   * The frame receives the function itself through `[back]`, so it is an arrow that keeps `this`.
   */
  protected readonly leave = () => this.dialog.close({ discounts: this.discountsOfService() });
  protected readonly labelOf = (row: ServiceDiscount) =>
    `${row.name ?? ''} · ${codeText(row, this.state.globalState.currencySign, ' ')}`;

  protected async enable({ id }: ServiceDiscount, isOn: boolean): Promise<void> {
    // Puts a changed copy in place of the row, so the objects that came in through `discounts` are
    // not modified.
    const show = (is_enabled: boolean) =>
      this.discountsOfService.update((rows) => rows.map((row) => (row.id === id ? { ...row, is_enabled } : row)));
    show(isOn);
    // A new service has nothing on the server to switch yet; the tick travels back with `leave`.
    if (!this.service().id) return;
    const isDone = await this.run({
      send: () =>
        this.discountService.enableDiscountForService({ discount_id: id, ...this.target(), enable: toBit(isOn) }),
      done: ({ text }) => text || (isOn ? 'Enable discount successfully' : 'Disable discount successfully'),
    });
    // The tick was shown before the request, so a failure has to turn it back: ticked on, refused,
    // shown as off again.
    if (!isDone) show(!isOn);
  }

  protected unassign({ id }: ServiceDiscount): void {
    void this.run({
      removes: true,
      ask: { message: 'Are you sure you want to unassign the discount code for this package?' },
      send: () => this.link(this.discountService.unAssignDiscountForService({ discount_id: id, ...this.target() })),
      done: 'Unassign discount successfully!',
      // Filters the list as it stands at that moment, so a tick made while the request was running
      // is kept.
      then: () => this.discountsOfService.update((rows) => rows.filter((row) => row.id !== id)),
    });
  }

  protected async assign(): Promise<void> {
    const menu = await this.run.load(() => this.discountService.getDiscountsForService(this.target()));
    if (!menu) return;
    // With 1 and 2 in the list and a menu of 1, 2 and 3, only 3 is offered. Comparing with the
    // working list also leaves out codes just added to an unsaved service, so none is added twice.
    const discountsForService = menu.filter(({ id }) => !this.discountsOfService().some((row) => isSameId(row.id, id)));
    const discount = (await this.dialogs.open(DiscountsForServiceComponent, { discountsForService }))?.discount;
    if (!discount) return;
    await this.run({
      send: () =>
        this.link(this.discountService.assignDiscountForService({ discount_id: discount.id, ...this.target() })),
      done: ({ text }) => text || 'Enable discount successfully',
      // `is_enabled` follows the spread, so the new row comes in ticked whatever the menu said
      // about it.
      then: () => this.discountsOfService.update((rows) => [...rows, { ...discount, is_enabled: true }]),
    });
  }

  /** The codes of a new template are sent with its first save, whatever the server says about them before. */
  private async link<T>(answer: Promise<ApiReply<T> | undefined>): Promise<ApiReply<T> | undefined> {
    // For a saved service the answer goes on untouched, so `run` judges the server's own reply. A
    // rejected promise is not caught in either case.
    return this.service().id ? answer : orEmpty(await answer);
  }
}
