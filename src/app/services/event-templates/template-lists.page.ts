/*
 * Two thin pages that show the same template list, one for classes and one for sessions, each with
 * its own route.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { TemplateList } from './template-list.widget';

@Component({
  selector: 'app-services-class-template-list',
  imports: [TemplateList],
  template: '<app-template-list [isClass]="true" />',
})
export class ServicesClassTemplateListPage {}

/**
 * The brackets matter: without them the input would get the text "false", which counts as true.
 */
@Component({
  selector: 'app-services-session-template-list',
  imports: [TemplateList],
  template: '<app-template-list [isClass]="false" />',
})
export class ServicesSessionTemplateListPage {}

export const ServicesClassTemplateListPageModule: Routes = [{ path: '', component: ServicesClassTemplateListPage }];
export const ServicesSessionTemplateListPageModule: Routes = [{ path: '', component: ServicesSessionTemplateListPage }];
