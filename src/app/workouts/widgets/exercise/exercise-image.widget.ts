/*
 * Draws an exercise's picture as a circle of a chosen size, with a default image handed to the
 * fallback directive.
 */
import { Component, input } from '@angular/core';
import { Exercise } from '#core/models/training/exercise';
import { FallbackImageDirective } from '#core/ui/display/fallback-image.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';

/** The round picture of a first-generation exercise. */
@Component({
  selector: 'app-exercise-image',
  imports: [FallbackImageDirective, PlainPipe],
  template: `
    <img
      [src]="exercise().image_url"
      [default]="DEFAULT_IMG"
      [alt]="alt() | plain"
      [width]="size()"
      [height]="size()"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
    }

    img {
      object-fit: cover;
      background: var(--gray-background);
      border-radius: 50%;
    }
  `,
})
export class ExerciseImage {
  readonly exercise = input.required<Exercise>();
  /**
   * Used for both width and height: the 50% radius gives a circle because the box is square.
   */
  readonly size = input(44);
  readonly alt = input('');

  /**
   * Templates reach members of the instance, not statics of an imported class, hence this field.
   */
  protected readonly DEFAULT_IMG = Exercise.DEFAULT_IMG;
}
