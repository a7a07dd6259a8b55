/*
 * Builds the menu of service kinds and marks each guarded entry with the trainer's permission for
 * it. Packages, memberships and products share linkTo, which takes its texts and route from
 * CATALOGUE_KINDS, while templates and discounts are plain paths.
 */
import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { Frame } from '#core/ui/layout/frame';
import { Link, LinkMenu } from '#core/ui/layout/link-menu';
import { HeaderComponent } from '#session/widgets/header.widget';
import { CATALOGUE_KINDS } from '../data/catalogue-kinds';

/** The kinds of service that the trainer may manage. */
@Component({
  selector: 'app-services-menu',
  imports: [Frame, HeaderComponent, LinkMenu],
  template: `
    <app-frame title="Services" [hasBack]="false">
      <app-header-component end />
      <app-link-menu [links]="links()" />
    </app-frame>
  `,
})
export class ServicesMenuPage {
  private readonly business = inject(BusinessService);
  private readonly serviceCateService = inject(ServiceCateService);

  /**
   * As a computed value the list is kept, and it is built again only if a signal read on the way
   * changes, such as one behind trainerAllowed. The discounts entry has no condition, so no
   * permission is asked for it here.
   */
  protected readonly links = computed((): Link[] => [
    this.linkTo('package'),
    this.linkTo('membership'),
    this.linkTo('product'),
    {
      label: 'Session Templates',
      picture: 'session',
      path: '/services-session-template-list',
      when: this.business.trainerAllowed(Trainer.SESSION_TEMPLATES_PERMISSION),
    },
    {
      label: 'Class Templates',
      picture: 'class',
      path: '/services-class-template-list',
      when: this.business.trainerAllowed(Trainer.CLASS_TEMPLATES_PERMISSION),
    },
    { label: 'Discounts', picture: 'discount', path: '/services-discount-list' },
  ]);

  /**
   * The type serves as the key of the settings and also as the picture's name, so a new kind needs
   * both.
   */
  private linkTo(type: ServiceType): Link {
    const { title, permission, listRoute } = CATALOGUE_KINDS[type];
    return {
      label: title,
      picture: type,
      // Runs only when the entry is chosen, so drawing the menu asks for no categories. The list
      // route goes along with the type.
      open: () => this.serviceCateService.getServiceCategories(type, listRoute),
      when: this.business.trainerAllowed(permission),
    };
  }
}

export const ServicesMenuPageModule: Routes = [{ path: '', component: ServicesMenuPage }];
