/*
 * Three thin pages that show the same catalogue list for memberships, packages and products, each
 * with its own route.
 */
import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { CatalogueList } from './catalogue-list.widget';

/**
 * The type is a plain attribute and so a fixed string. It must be a ServiceType, since the list
 * uses it as a key for its slice and settings.
 */
@Component({
  selector: 'app-services-membership-list',
  imports: [CatalogueList],
  template: '<app-catalogue-list type="membership" />',
})
export class ServicesMembershipListPage {}

@Component({
  selector: 'app-services-package-list',
  imports: [CatalogueList],
  template: '<app-catalogue-list type="package" />',
})
export class ServicePackageListPage {}

@Component({
  selector: 'app-services-product-list',
  imports: [CatalogueList],
  template: '<app-catalogue-list type="product" />',
})
export class ServiceProductListPage {}

/**
 * The empty path shows the page at whatever address the parent route gives it.
 */
export const ServicesMembershipListPageModule: Routes = [{ path: '', component: ServicesMembershipListPage }];
export const ServicePackageListPageModule: Routes = [{ path: '', component: ServicePackageListPage }];
export const ServiceProductListPageModule: Routes = [{ path: '', component: ServiceProductListPage }];
