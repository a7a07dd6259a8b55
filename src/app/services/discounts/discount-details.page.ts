import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isEmpty } from '#core/format/checks';
import { DiscountType } from '#core/models/services/promo-code';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { Refused } from '#core/models/api-reply';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { Loaded } from '#core/ui/lists/loaded';
import { Named } from '#core/ui/names/name-kind';
import { CatalogueService } from '../data/catalogue.service';
import { DiscountService } from '../data/discount.service';
import { discountBody, discountForm, discountProblem, DiscountTargetType, PerTarget } from './discount-form';
import { ServicesSelectionComponent } from './services-selection.dialog';

/** Creates, edits and removes one of the business's discount codes. */
@Component({
  selector: 'app-discount-details',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    Field,
    Frame,
    IonButton,
    IonIcon,
    Loaded,
    NumberControlComponent,
    Switch,
    TapRow,
    TextDirective,
  ],
  templateUrl: './discount-details.page.html',
})
export class DiscountDetailsPage {
  private readonly catalogue = inject(CatalogueService);
  private readonly dialogs = inject(DialogService);
  private readonly discountService = inject(DiscountService);
  private readonly navParams = inject(NavParamsService);
  private readonly reveal = injectReveal();
  private readonly run = injectRun();
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly offers = signal<PerTarget<readonly Named[]>>({ packages: [], memberships: [], products: [] });
  private readonly isSubmitted = signal(false);
  private readonly onBack = () => this.navParams.backTo('/services-discount-list');

  protected readonly TARGETS = [
    { kind: DiscountTargetType.PACKAGES, label: 'Packages' },
    { kind: DiscountTargetType.MEMBERSHIPS, label: 'Memberships' },
    { kind: DiscountTargetType.PRODUCTS, label: 'Retail Products' },
  ];
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');
  protected readonly draft = injectDraft({ load: () => this.patchDetails() });
  protected readonly isMissing = (text: string) => this.isSubmitted() && isEmpty(text);
  protected readonly types = computed(() => [
    { id: DiscountType.PERCENT, name: '%' },
    { id: DiscountType.AMOUNT, name: this.state.globalState.currencySign || '$' },
  ]);

  private async patchDetails() {
    const [details, packages, memberships, products] = await Promise.all([
      this.id ? this.discountService.getDiscountDetails(this.id).then((reply) => dataOf(reply)) : undefined,
      this.catalogue.getItems('package'),
      this.catalogue.getItems('membership'),
      this.catalogue.getItems('product'),
    ]);
    // An empty form under the title "Edit discount" would save a second discount.
    if (details && !details.discount) throw new Refused();
    this.offers.set({ packages, memberships, products });
    return discountForm(this.offers(), details);
  }

  protected async onOpenSelection(kind: DiscountTargetType): Promise<void> {
    const inputs = { title: kind, items: this.offers()[kind], selectedIds: this.draft.record()[kind] };
    const choice = await this.dialogs.open(ServicesSelectionComponent, inputs);
    if (choice?.isChanges) this.draft.record()[kind] = choice.selectedIds;
  }

  protected onSubmit(): void {
    if (!this.draft.slice.isInit) return;
    this.isSubmitted.set(true);
    const problem = discountProblem(this.draft.record());
    if (problem) this.toast.danger(problem);
    if (problem !== undefined) return this.reveal('.has-error');
    void this.draft.save({
      once: !this.id && ['new discount'],
      send: (form) => this.discountService.setServiceDiscount(discountBody(form)),
      expect: 'success',
      done: this.id ? 'Discount updated successfully' : 'Discount added successfully',
      refused: (error) => error || (this.id ? 'Unable to update discount' : 'Unable to add discount'),
      next: this.onBack,
    });
  }

  protected onDelete(id: string): void {
    void this.run({
      removes: true,
      ask: {
        header: 'Remove global discount',
        message: 'Are you sure you want to remove this global discount?',
      },
      send: () => this.discountService.deleteDiscount(id),
      done: 'Remove global discount successfully',
      next: this.onBack,
    });
  }
}

export const DiscountDetailsModule: Routes = [{ path: '', component: DiscountDetailsPage }];
