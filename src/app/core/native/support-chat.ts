import { Service } from '@angular/core';
import { Environment } from '../base/environment';
import { loadScript } from './load-script';

type Messenger = (command: string, options?: object) => void;

/**
 * The support chat for trainers. Its script is loaded for the first trainer with an identity, and never without one.
 * Its own button would lie over the tab bar, and in the kiosk open the trainer's conversations.
 */
@Service()
export class SupportChat {
  async register(email: string, userId: string, hash: string): Promise<void> {
    if (!Environment.INTERCOM_APP_ID) return;
    try {
      await loadScript(`https://widget.intercom.io/widget/${Environment.INTERCOM_APP_ID}`);
    } catch (error) {
      return console.warn('The support chat is not available', error);
    }
    const user = { email, user_id: userId, user_hash: hash };
    this.messenger?.('boot', { app_id: Environment.INTERCOM_APP_ID, hide_default_launcher: true, ...user });
  }

  get isLoaded(): boolean {
    return !!this.messenger;
  }

  show(): void {
    this.messenger?.('show');
  }

  async logout(): Promise<void> {
    try {
      this.messenger?.('shutdown');
    } catch (error) {
      console.warn('The support chat did not sign out', error);
    }
  }

  private get messenger(): Messenger | undefined {
    return (window as { Intercom?: Messenger }).Intercom;
  }
}
