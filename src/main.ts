import { bootstrapApplication } from '@angular/platform-browser';
import { appConfig } from '#shell/app.config';
import { AppComponent } from '#shell/app.component';
import { expectSession } from '#shell/first-routes';

expectSession();
bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => console.error(error));
