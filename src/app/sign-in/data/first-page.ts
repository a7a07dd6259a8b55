import { AuthenticationLoginPageModule } from '../login/login.page';

/** The only page in the first bundle, since a start without a session shows it first. */
export const loadFirstPage = async () => AuthenticationLoginPageModule;
