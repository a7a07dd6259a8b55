import { Component, computed, inject, input } from '@angular/core';
import { isSameId } from '#core/base/records-by-id';
import { AppConstants } from '#core/base/app-constants';
import { Frame } from '#core/ui/layout/frame';
import { ClientSignUpService } from './client-sign-up.service';
import { FormQuestions } from '#forms/widgets/form-questions.widget';
import { injectFormCheck, OpenForm } from '#forms/data/open-form';

/** One form of the business, within a sign-up. */
@Component({
  selector: 'app-client-signup-form',
  imports: [FormQuestions, Frame],
  template: `
    <!-- Each form gets a new frame, so that it opens scrolled to its top. -->
    @for (form of forms(); track form.id) {
      <app-frame
        [title]="'Client form ' + form.name"
        [back]="onBack"
        [action]="clientSignUpService.isLast(step()) ? 'Create account' : 'Next step'"
        (confirm)="onSave(form.content)"
      >
        <app-form-questions [form]="form.content" />
      </app-frame>
    }
  `,
})
export class ClientSignupFormPage {
  readonly formId = input<string>();

  private readonly isComplete = injectFormCheck(AppConstants.ALL_FIELDS_REQUIRED_MESSAGE);
  protected readonly clientSignUpService = inject(ClientSignUpService);
  protected readonly forms = computed(() =>
    this.clientSignUpService.signUp().signUpForms.filter(({ id }) => isSameId(id, this.formId())),
  );
  protected readonly step = computed(() =>
    this.clientSignUpService.signUp().steps.find(({ formId }) => formId && isSameId(formId, this.formId())),
  );
  protected readonly onBack = () => this.clientSignUpService.goBack(this.step());

  protected async onSave(form: OpenForm): Promise<void> {
    if (this.isComplete(form)) await this.clientSignUpService.goOn(this.step());
  }
}
