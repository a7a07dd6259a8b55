/*
 * Shows the ways one booking can be paid and turns each tap into a changed booking record. The
 * record enters through the two-way `bookingInfo` model, and the rule functions of `pay-options`
 * derive notices, heading, rows and labels from it as computed signals, so no choice is stored
 * beside the record. A tap on a row, the tick or the credit drop-down ends in `choose`, which puts
 * the new record into the model, and that redraws the template. Opening the store and adding a pay
 * method are only asked for through outputs.
 */
import { booleanAttribute, Component, computed, inject, input, model, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { injectPrice } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { BookingInfo, PayMode } from '#core/models/calendar/booking-info';
import { BusinessService } from '#core/rules/business.service';
import { ListRow } from '#core/ui/display/list-row';
import { NamePipe, ServerPipe } from '#core/ui/display/name.pipe';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Tick } from '#core/ui/form/tick';
import { BookingService } from '../data/booking.service';
import { PayChoice, withChoice } from '../data/pay-rules';
import {
  addMethodLabel,
  chargeNotice,
  hasChoices,
  hasPaySection,
  headingOf,
  noticesOf,
  payOptionsOf,
} from './pay-options';
import { RadioRow } from './radio-row.widget';

/** How a client pays for one booking. Every choice gives a changed copy of the record. */
@Component({
  selector: 'app-event-booking-pay-options-component',
  imports: [Choice, Field, IonButton, ListRow, NamePipe, RadioRow, ServerPipe, Tick],
  template: `
    @let info = bookingInfo();
    @for (notice of notices(); track notice) {
      <p class="notify">{{ notice }}</p>
    }
    @if (!info.free_booking) {
      @if (bookingService.isSubClient() && bookingService.isNoWayToPay(info)) {
        <p class="notify notify-danger">
          No payment options available. Your family member with the master account must add one first.
        </p>
      }
      @if (info.restricted_services_text && info.restricted_services_text.message; as message) {
        <p class="notify" [innerHTML]="message | server"></p>
      }
      @if (info.paymode === 'pay_with_incredit' && info.way_payment.allow_in_credit) {
        <p class="notify">Your balance will be deducted with {{ costStr() }}</p>
      }
      @if (hasSection()) {
        <div class="card">
          @if (heading(); as heading) {
            @if (heading.hasTick) {
              <app-tick
                [label]="heading.label"
                [checked]="info.need_to_pay"
                [disabled]="heading.isLocked"
                (checkedChange)="choose({ need_to_pay: !!$event, paymode: '' })"
              />
            } @else {
              <p class="columns label" [innerHTML]="heading.label | name"></p>
            }
          }
          @if (hasChoices()) {
            @for (option of options(); track option.id) {
              <app-radio-row
                [label]="option.label"
                [group]="'booking-method' + subId()"
                [inputId]="option.id + subId()"
                [checked]="option.mode === info.paymode"
                (pick)="pick(option.mode)"
              />
              @if (option.mode === info.paymode && credits(); as credits) {
                <app-field [label]="credits.label" isLabelHidden>
                  <app-choice
                    [options]="credits.options"
                    [chosen]="credits.chosen"
                    (chosenChange)="pickCredit($event)"
                  />
                </app-field>
              }
            }
            @if (isShowStore()) {
              <app-list-row
                [id]="'booking-use-store' + subId()"
                icon="storefront-outline"
                title="Buy from Store"
                isButton
                (open)="triggerStore.emit(info.event_pay_options === 'package_membership')"
              />
            }
          }
        </div>
        @if (charge(); as charge) {
          <p class="notify" [innerHTML]="charge | name"></p>
        }
        @if (addLabel(); as label) {
          <div class="buttons padded">
            <ion-button fill="outline" (click)="addMethod.emit()"><span [innerHTML]="label | name"></span></ion-button>
          </div>
        }
      }
    }
  `,
  styles: `
    .card:empty {
      display: none;
    }

    .card {
      overflow: hidden;
    }
  `,
})
export class EventBookingPayOptionsComponent {
  /**
   * A read before the parent has bound it throws. The fields below can still mention it in their
   * initialisers because a `computed` runs on its first read, not when it is declared.
   */
  readonly bookingInfo = model.required<BookingInfo>();
  readonly cost = input.required<number>();
  /**
   * A bare `isClass` attribute arrives as an empty string, which `booleanAttribute` turns into
   * true. `isMultiBooking` works the same way.
   */
  readonly isClass = input(false, { transform: booleanAttribute });
  /** Keeps the choices of several widgets on one page apart. */
  readonly subId = input('');
  readonly isMultiBooking = input(false, { transform: booleanAttribute });
  /** How the other classes of the same payment are paid. */
  readonly purchasePaymode = input<PayMode | ''>('');
  /**
   * Has an effect only where the template draws the choices: a free booking, or one without a pay
   * section or choices, shows no store row even when this is true.
   */
  readonly isShowStore = input(false);
  /** True when the store should offer only the allowed packages and memberships. */
  readonly triggerStore = output<boolean>();
  readonly addMethod = output();

  protected readonly bookingService = inject(BookingService);
  private readonly business = inject(BusinessService);
  private readonly price = injectPrice();

  /**
   * Worded once for two places, the in-credit notice in the template and `chargeNotice`, so both
   * name the same sum.
   */
  protected readonly costStr = computed(() => this.price(this.cost()));
  protected readonly notices = computed(() => noticesOf(this.bookingInfo(), this.isClass()));
  protected readonly hasSection = computed(() => hasPaySection(this.bookingInfo(), this.isClass()));
  protected readonly hasChoices = computed(() => hasChoices(this.bookingInfo()));
  protected readonly heading = computed(() => headingOf(this.bookingInfo()));
  protected readonly charge = computed(() => chargeNotice(this.bookingInfo(), this.cost(), this.costStr()));
  protected readonly addLabel = computed(() => addMethodLabel(this.bookingInfo(), this.cost()));
  /**
   * The ACH wording is looked up only if the business allows ACH payment and is undefined
   * otherwise. The template tracks the rows by `id`, so ids must be unique within one list.
   */
  protected readonly options = computed(() =>
    payOptionsOf(this.bookingInfo(), {
      cost: this.cost(),
      purchasePaymode: this.purchasePaymode(),
      achWording: this.business.isAllowAchPayment() ? this.business.getMethodTypeByUser() : undefined,
    }),
  );
  /** The drop-down under a chosen credit. */
  protected readonly credits = computed(() => {
    // Undefined for pay modes other than package and membership, so the template then draws no
    // drop-down.
    const { paymode, packages, packageId, memberships, membershipId } = this.bookingInfo();
    if (paymode === BookingInfo.PAY_WITH_PACKAGE) {
      const held = packages.map(({ id, package_name_f }) => ({ id, name: serverHtml(package_name_f) }));
      // The empty entry is offered only while nothing is chosen. With packages 7 and 9 and no
      // `packageId` the list is No package, 7, 9; after 7 is picked it is 7, 9, so the drop-down
      // has no way back to none.
      return {
        label: 'Package',
        chosen: packageId,
        options: packageId ? held : [{ id: '', name: 'No package' }, ...held],
      };
    }
    if (paymode !== BookingInfo.PAY_WITH_MEMBERSHIP) return undefined;
    // Read without a guard: a record in this pay mode must carry `memberships` with its list, or
    // the computed throws while the template is drawn.
    const held = memberships.list_of_client_memberships.map(({ id, membership_name_f }) => ({
      id,
      name: serverHtml(membership_name_f),
    }));
    const options = membershipId ? held : [{ id: '', name: 'No membership' }, ...held];
    return { label: 'Membership', chosen: membershipId, options };
  });

  /** In a series a second tap takes the class out of the payment again. */
  protected pick(mode: PayMode): void {
    // If 'pay_with_incredit' is the current mode of a class in a series, a tap on that row passes
    // '' and a tap on another row passes the other mode. Outside a series the tapped mode is
    // passed even when it is the current one.
    this.choose({ paymode: this.isMultiBooking() && mode === this.bookingInfo().paymode ? '' : mode });
  }

  protected pickCredit(id: string): void {
    // The drop-down reports a bare id, so the current pay mode decides which field it belongs to.
    // The second branch can take it for a membership because `credits` offers no drop-down in
    // further modes.
    this.choose(this.bookingInfo().paymode === BookingInfo.PAY_WITH_PACKAGE ? { packageId: id } : { membershipId: id });
  }

  protected choose(choice: PayChoice): void {
    // The model takes the new record at once and emits `bookingInfoChange`. A parent that binds
    // one way must store the emitted record itself, or its copy and the shown one drift apart.
    this.bookingInfo.update((info) => withChoice(info, choice));
  }
}
