import { bootstrapApplication } from '@angular/platform-browser';
import { setAssetPath } from '@ionic/core/components';
import { appConfig } from './app/shell/app.config';
import { AppComponent } from './app/shell/app.component';

// Icons are fetched by name from below svg/.
setAssetPath(document.baseURI);

bootstrapApplication(AppComponent, appConfig).catch((error: unknown) => console.error(error));
