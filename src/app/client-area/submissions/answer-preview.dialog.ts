import { Component, computed, input } from '@angular/core';
import { format, isValid } from 'date-fns';
import { DATE_TIME_PATTERN, parseDate } from '#core/format/dates';
import { ClientFormAnswer } from '#core/models/forms/client-forms';
import { parseQuestsBuilderData } from '#core/models/forms/form-question';
import { parseQuestsBuilderOptions } from '#core/rules/questions';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { ItemComponent } from '#core/ui/form/item';
import { QuestionComponent } from '#core/ui/form/question';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

/** One submission, read-only, with the questions as they were asked then. */
@Component({
  selector: 'app-client-form-preview[answer]',
  imports: [Card, Frame, ItemComponent, QuestionComponent, RichHtml],
  template: `
    <app-frame [title]="answer().name">
      <p class="note"><b>Submission:</b> {{ submissionDate() }}</p>
      @if (questions().length) {
        <app-card>
          @for (question of questions(); track $index) {
            <app-item-component [type]="question.type" isDisableActions
              ><question [question]="question" [index]="$index"
            /></app-item-component>
          }
        </app-card>
      }
      @if (answer().digital_signature; as digitalSignature) {
        <app-card isPadded>
          <span [appRichHtml]="digitalSignatureTitle()"></span><i class="required" aria-hidden="true">&nbsp;*</i>
          <img [src]="digitalSignature" alt="Signature" width="100%" />
        </app-card>
      }
    </app-frame>
  `,
})
export class AnswerPreviewComponent {
  readonly answer = input.required<ClientFormAnswer>();

  protected readonly questions = computed(() => parseQuestsBuilderData(this.answer().quests_builder_answer));
  protected readonly digitalSignatureTitle = computed(
    () => parseQuestsBuilderOptions(this.answer().form_content).signature?.label,
  );
  protected readonly submissionDate = computed(() => {
    const stored = this.answer().quests_submittion_date;
    const time = parseDate(stored, DATE_TIME_PATTERN);
    return isValid(time) ? format(time, 'dd MMMM, yyyy h:mm aaa') : stored;
  });
}
