import { Component, computed, inject, input, model, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Assessment, BODY_FAT_TYPES } from '#core/models/training/assessment';
import { content } from '#core/models/api-reply';
import { Hint } from '#core/ui/display/hint.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Choice, plainOptions } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { AssessmentService } from '../assessment.service';
import { EditClientInfoModalComponent } from './birthday.dialog';
import { bmiInput, bodyFat } from './body-measures';

const FAT_METHODS = [
  {
    id: BODY_FAT_TYPES.JACKSON_POLLOCK,
    name: 'Jackson-Pollock 7',
    hint: 'Measure the following skinfolds (in millimetres) with body fat calipers: Chest, Axila, Tricep, Subscapular, Abdominal, Suprailiac and Thigh',
  },
  {
    id: BODY_FAT_TYPES.DURNIN_WOMERSLEY,
    name: 'Durnin-Womersley 4',
    hint: 'Requires age & gender of client. Measure the following skinfolds (in millimeters) with body fat calipers: Tricep, Bicep, Subscapular and Suprailiac',
  },
];

@Component({
  selector: 'app-assessment-basic-info-component',
  imports: [
    Card,
    Choice,
    DateControlComponent,
    Field,
    Hint,
    IonButton,
    IonIcon,
    NumberControlComponent,
    PlainPipe,
    TapRow,
    TextDirective,
  ],
  templateUrl: './basic-info.widget.html',
  styles: `
    ion-button,
    .notify {
      margin: var(--space-2) var(--space-4) var(--space-3);
    }

    /* One label stands above both fields. */
    .pair {
      align-items: end;
    }
  `,
})
export class AssessmentBasicInfoComponent {
  readonly assessment = model.required<Assessment>();
  readonly client = input.required<Client>();
  /** Shared with the skin folds, where the sites that the body fat misses are marked. */
  readonly errorFields = model.required<ReadonlySet<string>>();
  readonly previousAssessment = input<Assessment>();
  readonly defaultWeightMeasurement = input('');
  readonly viewOnly = input(false);
  readonly usePreviousAssessment = output();
  /** The client's birthday was saved. */
  readonly clientChanged = output();

  private readonly assessmentService = inject(AssessmentService);
  private readonly dialogs = inject(DialogService);
  private readonly run = injectRun();

  protected readonly CLIENT_GENDERS = plainOptions(Client.GENDER_ARRAY);
  protected readonly FAT_METHODS = FAT_METHODS;
  protected readonly WEIGHT_UNITS = plainOptions(['lb', 'st']);
  protected readonly bmiPressed = signal(false);
  protected readonly fieldErrors = signal<readonly string[]>([]);
  protected readonly bmiInput = computed(() => bmiInput(this.assessment()));
  protected readonly hasWeightUnits = computed(() => this.defaultWeightMeasurement() === 'lb');
  protected readonly methodHint = computed(
    () => FAT_METHODS.find(({ id }) => id === this.assessment().fat_method)?.hint,
  );

  protected set(changes: Partial<Assessment>): void {
    this.assessment.update((assessment) => assessment.with(changes));
  }

  protected async onCalculateBMI(): Promise<void> {
    this.bmiPressed.set(true);
    const { weight, height } = this.bmiInput();
    if (!weight || !height) return;
    const bmi = await this.run.load(() => this.assessmentService.calculateBmi(weight, height), content);
    if (bmi) this.set({ bmi });
  }

  protected openCalculateBodyFat(): void {
    const { missing, fat } = bodyFat(this.assessment());
    this.errorFields.set(new Set(missing.map(({ field }) => field)));
    this.fieldErrors.set(missing.map(({ name }) => name.trim()));
    if (fat !== undefined) this.set({ fat });
  }

  protected async editBirthday(): Promise<void> {
    const inputs = { client: this.client() };
    const options = { shape: 'popup', isLocked: true } as const;
    if (await this.dialogs.open(EditClientInfoModalComponent, inputs, options)) this.clientChanged.emit();
  }
}
