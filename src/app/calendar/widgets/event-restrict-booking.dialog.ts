import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { listOf } from '#core/format/lists';
import { Event } from '#core/models/calendar/event';
import { Hint } from '#core/ui/display/hint.directive';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { RestrictionChoice } from '../data/event.service';
import { MembershipMultiSelectionComponent, PackageMultiSelectionComponent } from '../row/restriction-selection.dialog';

const OPTIONS = [
  { value: 'none', title: 'None (default rules apply)' },
  { value: 'payment_only', title: 'Payment only', note: 'Bookings can only be made using a payment method' },
  {
    value: 'package_membership',
    title: 'Only allow specific package/membership',
    note: 'Bookings can only be made using the specified Package or Membership',
  },
  {
    value: 'payment_or_package_membership',
    title: 'Payment OR specific package/membership',
    note: 'Bookings can only be made using payment or the specified Package or Membership',
  },
  {
    value: 'no_payment_free',
    title: 'No payment/package/membership required (free)',
    note: 'Free bookings can be made without any Payment, Package or Membership',
  },
];

/** The service may leave either list out. */
const choicesOf = (choices: readonly RestrictionChoice[] | null | undefined) => listOf(choices);

export type BookingRestriction = Pick<
  Event,
  'restrict_booking_opts' | 'restrict_booking_package_ids' | 'restrict_booking_membership_ids'
>;

/** How clients may book a class or a template online. Saves nothing: the opener keeps the result with what it edits. */
@Component({
  selector: 'app-event-restrict-booking-modal-component',
  imports: [Card, Frame, Hint, IonIcon, Switch, TapRow],
  template: `
    <app-frame title="Online booking restrictions" action="Save" (confirm)="save()">
      <app-card>
        @for (choice of OPTIONS; track choice.value) {
          <app-switch
            [label]="choice.title"
            [checked]="option() === choice.value"
            [disabled]="choice.value === 'payment_only' && isFree()"
            (checkedChange)="option.set(choice.value)"
          >
            @if (choice.note; as note) {
              <button end type="button" class="icon-button" aria-label="More information" [appHint]="note">
                <ion-icon name="information-circle-outline" aria-hidden="true" />
              </button>
            } @else {
              <!-- Keeps its switch in line with the others. -->
              <span end class="icon-button"></span>
            }
          </app-switch>
        }
      </app-card>
      @if (hasServices()) {
        @if (packages().length || memberships().length) {
          <app-card>
            @if (packages().length) {
              <app-tap-row
                label="Packages"
                [value]="packageChoice().length + ' Packages Selected'"
                (open)="choosePackages()"
              />
            }
            @if (memberships().length) {
              <app-tap-row
                label="Memberships"
                [value]="membershipChoice().length + ' Memberships Selected'"
                (open)="chooseMemberships()"
              />
            }
          </app-card>
        } @else {
          <p class="notify">No package or membership found to select</p>
        }
      }
    </app-frame>
  `,
})
export class EventRestrictBookingModalComponent {
  /** The price of a class; a template has none yet. */
  readonly rate = input<number>();
  readonly bookingOpt = input<string>();
  readonly packageIds = input<readonly string[]>([]);
  readonly packages = input([], { transform: choicesOf });
  readonly membershipIds = input<readonly string[]>([]);
  readonly memberships = input([], { transform: choicesOf });
  readonly dialog = inject<DialogRef<BookingRestriction>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  protected readonly OPTIONS = OPTIONS;
  /** "Default" is the service's other word for no rule. */
  protected readonly option = linkedSignal(() => this.bookingOpt()?.replace('Default', '') || 'none');
  protected readonly packageChoice = linkedSignal(this.packageIds);
  protected readonly membershipChoice = linkedSignal(this.membershipIds);
  protected readonly hasServices = computed(() => this.option().includes('package_membership'));
  protected readonly isFree = computed(() => (this.rate() ?? 1) <= 0);

  protected async choosePackages(): Promise<void> {
    const inputs = { packages: this.packages(), selectedIds: this.packageChoice() };
    const chosen = await this.dialogs.open(PackageMultiSelectionComponent, inputs);
    if (chosen?.isChanges) this.packageChoice.set(chosen.selectedIds);
  }

  protected async chooseMemberships(): Promise<void> {
    const inputs = { memberships: this.memberships(), selectedIds: this.membershipChoice() };
    const chosen = await this.dialogs.open(MembershipMultiSelectionComponent, inputs);
    if (chosen?.isChanges) this.membershipChoice.set(chosen.selectedIds);
  }

  protected save(): void {
    this.dialog.close({
      restrict_booking_opts: this.option(),
      restrict_booking_package_ids: this.packageChoice(),
      restrict_booking_membership_ids: this.membershipChoice(),
    });
  }
}
