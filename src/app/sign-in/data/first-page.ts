import { AuthenticationLoginPageModule } from '../login/login.page';

/** The one page in the first bundle: whoever starts the app without a session waits for it. */
export const loadFirstPage = async () => AuthenticationLoginPageModule;
