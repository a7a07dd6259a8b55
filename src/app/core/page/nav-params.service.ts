import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { StateService } from '../state/state.service';

/**
 * The record that a page hands to the page it opens. It stays until it is overwritten: a page that must not act on it
 * twice sets it to null.
 */
@Service()
export class NavParamsService {
  private readonly navigation = inject(NavController);
  private readonly store = inject(StateService);

  state: Readonly<Record<string, unknown>> | null = null;

  /** Leaves a page that was opened without what it needs, as after a reload, and its place in the history. */
  backRouter(): void {
    void this.navigation.navigateBack(this.store.previousRoute ?? '/tabs', { replaceUrl: true });
  }
}
