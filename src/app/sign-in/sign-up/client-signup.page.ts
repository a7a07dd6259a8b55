import { Component, computed, DestroyRef, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { ToastService } from '#core/feedback/toast.service';
import { SignupClientData } from '#core/models/account/signup-client-data';
import { TermsPlace } from '#core/models/services/terms-place';
import { itemState } from '#core/state/item-state';
import { StateService } from '#core/state/state.service';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { injectReveal } from '#core/ui/layout/reveal';
import { injectMarks } from '#core/ui/form/rules';
import { TcControlComponent } from '#core/ui/form/tc-control';
import { Password } from '../widgets/password.widget';
import { Submit } from '../widgets/submit.widget';
import { ClientSignUpService } from './client-sign-up.service';
import { ClientSignupFormPage } from './client-signup-form.page';
import { CommunicationPrefFormPage } from './communication-pref-form.page';
import { RelatedAccountsComponent } from './related-accounts.widget';
import { clientInfoOf, Entries, signUpFields, signUpRules } from './sign-up-rules';
import { VaccineVerifiedControlComponent } from './vaccine-control.widget';

/** The first screen of a client's sign-up with a business. */
@Component({
  selector: 'app-client-signup',
  imports: [
    DateControlComponent,
    Field,
    Frame,
    Loaded,
    Password,
    RelatedAccountsComponent,
    Submit,
    TcControlComponent,
    VaccineVerifiedControlComponent,
  ],
  templateUrl: './client-signup.page.html',
})
export class ClientSignupPage {
  /** Of the business. */
  readonly ptid = input('');
  readonly businessName = input<string>();

  private readonly reveal = injectReveal();
  private readonly toast = inject(ToastService);
  protected readonly clientSignUpService = inject(ClientSignUpService);
  protected readonly state = inject(StateService);

  protected readonly businessId = linkedSignal(this.ptid);
  private readonly isLocationChosen = signal(false);
  /** New for each business, so that nothing of the former one is shown. */
  protected readonly business = computed(() => {
    void this.businessId();
    return itemState<SignupClientData>({ timeRefresh: Infinity });
  });
  protected readonly locations = computed(() =>
    this.isLocationChosen() ? [] : (this.business().setting.related_accs ?? []),
  );
  protected readonly load = () => this.clientSignUpService.initialData(this.businessId(), this.businessName());

  protected readonly fields = computed(() => signUpFields(this.clientSignUpService.signUp().data));
  /** What was typed stays when another location asks for it too. */
  protected readonly entries = linkedSignal<ReturnType<typeof signUpFields>, Entries>({
    source: this.fields,
    computation: (fields, previous) =>
      Object.fromEntries(fields.map(({ key, values }) => [key, previous?.value[key] ?? values])),
  });
  protected readonly marks = injectMarks<Entries>(() => signUpRules(this.fields()));

  protected readonly TermsPlace = TermsPlace;
  protected readonly GENDERS = ['Not applicable', 'Male', 'Female'];
  protected readonly terms = viewChild(TcControlComponent);
  protected readonly acceptTerm = linkedSignal({ source: this.businessId, computation: () => false });
  protected readonly vaccineVerified = signal(false);
  protected readonly vaccineFile = signal<File | undefined>(undefined);
  private readonly vaccineControl = viewChild(VaccineVerifiedControlComponent);

  constructor() {
    // Neither password nor answers outlive the sign-up.
    inject(DestroyRef).onDestroy(() => this.clientSignUpService.resetData());
  }

  protected enter(key: string, value: string): void {
    this.entries.update((entries) => ({ ...entries, [key]: value }));
  }

  protected chooseLocation(id: string): void {
    this.isLocationChosen.set(true);
    this.businessId.set(id);
  }

  protected async onSave(): Promise<void> {
    const entries = this.entries();
    if (!this.marks.check(this.entries)) return;
    if (!this.acceptTerm()) return this.ask('Please read and accept the Term & Condition!', 'app-tc-control');
    if (this.vaccineControl()?.isProofMissing()) {
      return this.ask('Please choose the Certificate/Document', 'app-vaccine-verified-control');
    }
    const { data, steps } = this.clientSignUpService.signUp();
    const isVerified = this.vaccineVerified();
    this.clientSignUpService.complete(clientInfoOf(this.businessId(), entries, data), {
      vaccineVerified: isVerified,
      // A certificate that was chosen before "vaccinated" was switched off is not sent.
      vaccineFile: isVerified ? this.vaccineFile() : undefined,
    });
    await this.clientSignUpService.goOn(steps[0]);
  }

  private ask(text: string, place: string): void {
    this.toast.danger(text);
    this.reveal(place);
  }
}

/** After a reload the entries of the first screen are lost, so the later screens lead back to it. */
const isUnderWay: CanActivateFn = ({ queryParams }) =>
  !!inject(ClientSignUpService).signUp().clientInfo ||
  inject(Router).createUrlTree(['/client-signup'], { queryParams });

export const ClientSignupPageModule: Routes = [
  {
    path: '',
    providers: [ClientSignUpService],
    children: [
      { path: '', pathMatch: 'full', component: ClientSignupPage },
      { path: 'client-form', component: ClientSignupFormPage, canActivate: [isUnderWay] },
      { path: 'communication-pref', component: CommunicationPrefFormPage, canActivate: [isUnderWay] },
    ],
  },
];
