/*
 * Starts a small Ionic app whose four pages share one template and differ only in selector and
 * path. The router opens the first page at the root and the others by their address. Pages use
 * Ionic's own outlet and reuse strategy, so a change of page goes through the same machinery as in
 * a full Ionic app.
 */
import { Component } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';

/**
 * The bench waits for the input named email to know that a page shows, and types into the search
 * bar when it measures letters. Both have to stay in the template.
 */
const template = `
  <ion-header><ion-toolbar><ion-title>Empty</ion-title></ion-toolbar></ion-header>
  <ion-content><ion-input name="email" label="Email" /><ion-searchbar /></ion-content>
`;
const imports = [IonContent, IonHeader, IonInput, IonSearchbar, IonTitle, IonToolbar];

/**
 * Each page has its own class and selector, because the bench tells them apart by the selector:
 * app-second input[name=email] must not match a page that stays in the outlet.
 */
@Component({ selector: 'app-first', imports, template })
class FirstPage {}

@Component({ selector: 'app-second', imports, template })
class SecondPage {}

@Component({ selector: 'app-third', imports, template })
class ThirdPage {}

@Component({ selector: 'app-fourth', imports, template })
class FourthPage {}

@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  template: '<ion-app><ion-router-outlet /></ion-app>',
})
class EmptyApp {}

/** What Ionic costs by itself: a few pages with a field each, for the bench to compare with. */
bootstrapApplication(EmptyApp, {
  providers: [
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter([
      { path: '', pathMatch: 'full', redirectTo: 'first' },
      { path: 'first', component: FirstPage },
      { path: 'second', component: SecondPage },
      { path: 'third', component: ThirdPage },
      { path: 'fourth', component: FourthPage },
    ]),
    provideIonicAngular({ mode: 'ios' }),
  ],
}).catch(console.error);
