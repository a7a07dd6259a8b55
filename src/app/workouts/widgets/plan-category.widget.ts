import { Component, computed, inject, model, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ServiceCategory, ServiceCateService } from '#core/data/service-cate.service';
import { injectRun } from '#core/feedback/run';
import { Services } from '#core/models/services/services';
import { Hint } from '#core/ui/display/hint.directive';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';

/** The field "Workout category" of both plan editors. Until the categories have come, it offers only "none". */
@Component({
  selector: 'app-plan-category',
  imports: [Choice, Field, Hint, IonIcon],
  template: `
    <app-field label="Workout category">
      <app-choice [options]="options()" [(chosen)]="chosen" />
      <button
        end
        type="button"
        class="icon-button"
        aria-label="Help"
        appHint="Sort into different display categories, useful if you have many workout plans"
      >
        <ion-icon name="information-circle-outline" aria-hidden="true" />
      </button>
    </app-field>
  `,
})
export class PlanCategory {
  /** The category's id; "" for none. */
  readonly chosen = model.required<string>();

  private readonly categories = signal<readonly ServiceCategory[]>([]);
  protected readonly options = computed(() => [{ id: '', name: '' }, ...optionsOf(this.categories())]);

  constructor() {
    const serviceCategory = inject(ServiceCateService);
    void injectRun()
      .lookUp(() => serviceCategory.getAll(Services.WORKOUT), null)
      .then((categories) => this.categories.set(categories ?? []));
  }
}
