import { Component, inject, input } from '@angular/core';
import { StateService } from '#core/state/state.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';

/** The signed-in user's photo or initials. */
@Component({
  selector: 'app-avatar-component',
  imports: [AvatarRandomComponent],
  template: `
    @let user = state.globalState.user;
    <app-avatar-random-component [src]="user.photo" [first]="user.first" [last]="user.last" [size]="size()" />
  `,
  styles: `
    :host {
      display: grid;
      flex: 1 1 100%;
      place-items: center;
      margin-bottom: var(--space-3);
    }
  `,
})
export class AvatarComponent {
  readonly size = input(34);
  protected readonly state = inject(StateService);
}
