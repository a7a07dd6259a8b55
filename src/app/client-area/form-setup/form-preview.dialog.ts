import { Component, computed, input } from '@angular/core';
import { ClientForm } from '#core/models/forms/client-forms';
import { Frame } from '#core/ui/layout/frame';
import { openForm } from '#forms/data/open-form';
import { FormQuestions } from '#forms/widgets/form-questions.widget';

/** A form to try out as a client would see it. Nothing is sent. */
@Component({
  selector: 'app-client-form-preview',
  imports: [FormQuestions, Frame],
  template: `<app-frame [title]="form().name"><app-form-questions [form]="trial()" /></app-frame>`,
})
export class ClientFormPreviewComponent {
  readonly form = input.required<ClientForm>();

  protected readonly trial = computed(() => openForm(this.form().quests_builder_options));
}
