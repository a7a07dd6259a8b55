import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { Frame } from '#core/ui/layout/frame';
import { Link, LinkMenu } from '#core/ui/layout/link-menu';
import { HeaderComponent } from '#session/widgets/header.widget';
import { CATALOGUE_KINDS } from '../data/catalogue-kinds';

/** The kinds of service, as far as the trainer may keep them. */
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

  protected readonly links = computed((): Link[] => [
    this.linkTo('package', 'cube-outline'),
    this.linkTo('membership', 'star-outline'),
    this.linkTo('product', 'grid-outline'),
    {
      label: 'Session Templates',
      icon: 'stopwatch-outline',
      path: '/services-session-template-list',
      when: this.business.trainerAllowed(Trainer.SESSION_TEMPLATES_PERMISSION),
    },
    {
      label: 'Class Templates',
      icon: 'book-outline',
      path: '/services-class-template-list',
      when: this.business.trainerAllowed(Trainer.CLASS_TEMPLATES_PERMISSION),
    },
    { label: 'Discounts', icon: 'cash-outline', path: '/services-discount-list' },
  ]);

  private linkTo(type: ServiceType, icon: string): Link {
    const { title, permission, listRoute } = CATALOGUE_KINDS[type];
    return {
      label: title,
      icon,
      open: () => this.serviceCateService.getServiceCategories(type, listRoute),
      when: this.business.trainerAllowed(permission),
    };
  }
}

export const ServicesMenuPageModule: Routes = [{ path: '', component: ServicesMenuPage }];
