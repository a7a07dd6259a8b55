import { Component, computed, input, linkedSignal } from '@angular/core';
import { Choice } from '#core/ui/form/choice';

export interface StatusOption {
  readonly id: string;
  readonly name: string;
  readonly color: string;
}

/** A status with its coloured dot. Shows the picked one while `save` runs, then `status` again. */
@Component({
  selector: 'app-status-select',
  imports: [Choice],
  template: `
    <i [style.background]="color()"></i>
    <app-choice [options]="options()" [chosen]="picked()" [disabled]="disabled()" (chosenChange)="pick($event)" />
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
    }

    i {
      position: absolute;
      top: calc(50% - 5px);
      left: var(--space-3);
      z-index: 1;
      width: 10px;
      height: 10px;
      border-radius: 50%;
      pointer-events: none;
    }

    app-choice ::ng-deep select {
      padding-inline-start: var(--space-6);
    }

    app-choice ::ng-deep select:disabled {
      background-image: none;
    }
  `,
})
export class StatusSelect {
  readonly options = input.required<readonly StatusOption[]>();
  readonly status = input.required<string>();
  readonly save = input.required<(status: string) => Promise<unknown>>();
  readonly disabled = input(false);

  protected readonly picked = linkedSignal(this.status);
  protected readonly color = computed(() => this.options().find(({ id }) => id === this.picked())?.color);

  protected async pick(status: string): Promise<void> {
    this.picked.set(status);
    await this.save()(status);
    this.picked.set(this.status());
  }
}
