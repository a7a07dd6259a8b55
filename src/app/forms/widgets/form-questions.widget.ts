/*
 * Draws an opened form for filling in: a card of questions, then whatever the parent puts inside,
 * then the signature if the form has one. Answers and signature are written into the form object
 * itself, so there is no output to listen to. Typing in a question clears its error mark at once;
 * the mark returns only when the form is checked again.
 */
import { Component, input } from '@angular/core';
import { ItemComponent } from '#core/ui/form/item';
import { QuestionComponent } from '#core/ui/form/question';
import { Signature } from '#core/ui/form/signature';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { OpenForm } from '../data/open-form';

/** The questions of a form to be answered, and the place to sign it where it has one. Content stands between them. */
@Component({
  selector: 'app-form-questions',
  imports: [ItemComponent, QuestionComponent, RichHtml, Signature],
  template: `
    @if (form().questions.length) {
      <div class="card">
        @for (question of form().questions; track question) {
          <app-item-component
            [type]="question.type"
            [isError]="!!question.isInValidAnswer"
            isDisableActions
            (input)="question.isInValidAnswer = false"
          >
            <question [question]="question" [index]="$index" [isDisabled]="false" />
          </app-item-component>
        }
      </div>
    }
    <ng-content />
    @if (form().signature; as block) {
      <section class="card">
        <p><span [appRichHtml]="block.label"></span><i class="required" aria-hidden="true">&nbsp;*</i></p>
        <app-signature [(value)]="form().signatureBase64" />
      </section>
    }
  `,
  styles: `
    section {
      padding: var(--space-4) var(--space-4) var(--space-1);
    }

    p {
      margin: 0 0 var(--space-3);
      font-weight: 500;
      overflow-wrap: anywhere;
    }
  `,
})
export class FormQuestions {
  /**
   * Pass the very object that is later checked and sent. With a copy, the signature drawn here
   * would be missing from the original.
   */
  readonly form = input.required<OpenForm>();
}
