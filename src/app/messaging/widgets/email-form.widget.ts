/*
 * Draws the mail fields for the dialogs that embed it and marks what is missing after a first
 * attempt to send. Subject and body return to the parent through two-way models. The answer is the
 * parent's own object, changed in place by the switches and the date and time fields, so no event
 * reports it. Whether sending may go on is decided by the parent, through the completeness check
 * exported at the end.
 */
import { Component, computed, input, model } from '@angular/core';
import { MessageReplyRequest } from '#core/models/messaging/message';
import { Choice, plainOptions } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { RichEditor } from '#core/ui/rich-text/rich-editor';
import { isBlankHtml, SEND_TEXTS } from '../data/sending';
import { isAnswerComplete, isSuggestion, SessionAnswer, SUGGESTED_TIMES } from '../data/session-answer';

/**
 * The subject and formatted body of a message. The answer to a session request comes first: on a phone the editor would
 * push it out of sight, and one of the answers is always on.
 */
@Component({
  selector: 'app-email-form',
  imports: [Card, Choice, DateControlComponent, Field, RichEditor, Switch, TextDirective],
  template: `
    @if (answer(); as answer) {
      <app-card>
        @for (choice of choices; track choice.value) {
          @let isOn = answer.request === choice.value;
          <app-switch
            class="one-of"
            [label]="choice.label"
            [checked]="isOn"
            [disabled]="isOn"
            (checkedChange)="answer.request = choice.value"
          />
        }
        @if (isSuggestion(answer)) {
          <div class="side-by-side">
            <app-field label="Date" [isWrong]="isChecked() && !answer.suggestedDate">
              <app-date-control controlId="suggested-date" [(model)]="answer.suggestedDate" />
            </app-field>
            <app-field label="Time" [isWrong]="isChecked() && !answer.suggestedTime">
              <app-choice id="suggested-time" [options]="times" [(chosen)]="answer.suggestedTime" />
            </app-field>
          </div>
        }
      </app-card>
    }
    <app-card>
      <app-field label="Subject" [isWrong]="isChecked() && !subject().trim()">
        <input placeholder="Subject line" [(text)]="subject" />
      </app-field>
      <div class="padded" [class.has-error]="isBodyMarked()">
        <app-rich-editor
          label="Message"
          toolbar="withoutLink"
          placeholder="Write message..."
          [height]="250"
          [(text)]="body"
        />
      </div>
    </app-card>
    @if (isBodyMarked()) {
      <p class="notify notify-danger" role="alert">{{ texts.noEmailBody }}</p>
    }
  `,
})
export class EmailForm {
  readonly subject = model.required<string>();
  readonly body = model.required<string>();
  /** A live record. */
  readonly answer = input<SessionAnswer>();
  /** The user has tried to send: what is missing is marked. */
  readonly isChecked = input(false);

  protected readonly texts = SEND_TEXTS;
  protected readonly times = plainOptions(SUGGESTED_TIMES);
  /**
   * The switches act as one choice among three. The one that is on is disabled, so a tap can move
   * the choice but cannot leave the request without an answer.
   */
  protected readonly choices = [
    { label: 'Approve', value: MessageReplyRequest.APPROVED },
    { label: 'Decline', value: MessageReplyRequest.DECLINED },
    { label: 'Suggest another time', value: MessageReplyRequest.SUGGEST_OTHER_TIME },
  ];
  /**
   * Templates reach class members only, so the imported function is repeated here as a field.
   */
  protected readonly isSuggestion = isSuggestion;
  /**
   * The body is markup, where an empty paragraph is already a non-empty string, so trim() would
   * not find it blank.
   */
  protected readonly isBodyMarked = computed(() => this.isChecked() && isBlankHtml(this.body()));
}

/**
 * The answer is tested even when the message is no session request and the form shows no switches.
 * An untouched record from newSessionAnswer must therefore count as complete, or plain messages
 * could not be sent.
 */
export const isEmailComplete = (subject: string, body: string, answer: SessionAnswer): boolean =>
  !!subject.trim() && !isBlankHtml(body) && isAnswerComplete(answer);
