import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';
import { Link, LinkMenu } from '#core/ui/layout/link-menu';
import { HeaderComponent } from '#session/widgets/header.widget';

const LINKS: readonly Link[] = [
  { label: 'Balances', picture: 'balance', path: '/finances/balances' },
  { label: 'Transactions', picture: 'transactions', path: '/finances/transactions' },
  { label: 'Payments', picture: 'payments', path: '/finances/payments' },
  { label: 'Invoices', picture: 'invoice', path: '/finances/invoices' },
  { label: 'Expenses', picture: 'expense', path: '/finances/expenses' },
];

@Component({
  selector: 'app-finances-menu',
  imports: [Frame, HeaderComponent, LinkMenu],
  template: `
    <app-frame title="Finances" [hasBack]="false">
      <app-header-component end />
      <app-link-menu [links]="LINKS" />
    </app-frame>
  `,
})
export class FinancesMenuPage {
  protected readonly LINKS = LINKS;
}

export const FinancesMenuPageModule: Routes = [{ path: '', component: FinancesMenuPage }];
