import { inject, Service } from '@angular/core';
import { StateService } from '../state/state.service';

/** The full-screen busy layer. Every `show` needs its `hide`; where a request is sent, `run` sees to both. */
@Service()
export class LoaderService {
  private readonly state = inject(StateService);

  show(): void {
    this.state.globalState.isLoadingScreen = true;
  }

  hide(): void {
    this.state.globalState.isLoadingScreen = false;
  }
}
