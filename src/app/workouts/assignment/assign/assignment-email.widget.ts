import { Component, computed, effect, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { injectRun } from '#core/feedback/run';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { RichEditor } from '#core/ui/rich-text/rich-editor';
import { WorkoutService } from '../../data/workout.service';

/** The e-mail that goes out with an assigned workout: the default text, which the trainer may change. */
@Component({
  selector: 'app-assignment-email',
  imports: [Card, IonButton, NamePipe, RichEditor],
  template: `
    @if (isOn()) {
      @if (warning()) {
        <p class="notify notify-danger" [innerHTML]="warning() | name"></p>
      } @else if (isEdited()) {
        <app-card isPadded><app-rich-editor label="Email" [text]="body()" (textChange)="typed.set($event)" /></app-card>
      } @else {
        <div class="buttons padded">
          <ion-button fill="outline" (click)="isEdited.set(true)">Preview email</ion-button>
        </div>
      }
    }
  `,
})
export class AssignmentEmail implements OnInit {
  readonly isOn = input.required<boolean>();
  /** Who has no address. */
  readonly warning = input('');
  /** The plan whose PDF the server must prepare for the e-mail. */
  readonly pdfOf = input<string>();

  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);
  private readonly template = signal('');
  protected readonly typed = signal<string | undefined>(undefined);
  protected readonly body = computed(() => this.typed() ?? this.template());
  protected readonly isEdited = signal(false);

  /** What the assignment's request says about the e-mail. */
  readonly members = computed(() =>
    this.isOn() ? ({ 'workout-sendemail-preview': this.body(), workout_email_use_body: 1 } as const) : {},
  );

  constructor() {
    effect(() => {
      const id = this.isOn() && this.pdfOf();
      if (!id) return;
      // Only the request counts. Without a network the save that follows fails too, and says so.
      void fetch(this.workoutService.getQzWorkoutPdfUrl(id, 'save_pdf'), { mode: 'no-cors' }).catch(() => undefined);
    });
  }

  ngOnInit(): void {
    void this.run
      .lookUp(() => this.workoutService.getWorkoutClientsAssignedEmail(), null)
      .then((text) => this.template.set(typeof text === 'string' ? text : ''));
  }
}
