import type { Page } from '@playwright/test';
import type { Demo } from '../../demo/start';
import { PASSWORD } from '../../demo/sample/sign-ins';
import { User } from '#core/models/account/user';
import { StorageKeys } from '#core/base/storage-keys';

interface Session {
  readonly token?: string;
  readonly user: object;
  readonly module: string;
}

/** The app as a person holds it. */
export class App {
  constructor(
    readonly page: Page,
    private readonly demo: Demo,
  ) {}

  async open(path: string): Promise<void> {
    await this.page.goto(path);
  }

  /** Puts a session on the device, as if this person had signed in before. */
  async signIn(email: string): Promise<void> {
    // An open app starts anew when its session changes.
    await this.page.goto('about:blank');
    const { token, user, module } = await this.session(email);
    const stored = {
      [StorageKeys.TOKEN_KEY]: token,
      [StorageKeys.MODULE_KEY]: module,
      [StorageKeys.USER_LOGINED_KEY]: JSON.stringify({ ...user, is_client: module === User.CLIENT_MODULE }),
    };
    const localStorage = Object.entries(stored).map(([name, value]) => ({ name, value }));
    await this.page.context().setStorageState({ cookies: [], origins: [{ origin: this.demo.url, localStorage }] });
  }

  private async session(email: string): Promise<Session & { readonly token: string }> {
    const answer = await fetch(`${this.demo.url}/hapi${User.LOGIN_REQUEST}`, {
      method: 'POST',
      body: JSON.stringify({ email, password: PASSWORD }),
    });
    const { result } = (await answer.json()) as { result: Session };
    const { token } = result;
    if (!token) throw new Error(`${email} must choose an account: sign in on the page`);
    return { ...result, token };
  }
}
