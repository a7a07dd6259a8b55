import { bootstrapApplication } from '@angular/platform-browser';
import { setAssetPath } from '@ionic/core/components';
import { setAssetPath as setIconPath } from 'ionicons/components';
import { appConfig } from '#shell/app.config';
import { AppComponent } from '#shell/app.component';
import { expectSession } from '#shell/first-routes';

// Icons that did not come with the code are fetched by name from below svg/. Both packages can draw them: whichever is loaded first does.
setAssetPath(document.baseURI);
setIconPath(document.baseURI);

expectSession();
bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => console.error(error));
