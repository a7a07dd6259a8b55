/*
 * Shows the dashboard summary: tiles with the figures of the report and, below them, a chart of
 * recorded payments. Both parts read from one shared slice of the dashboard state, and each is
 * filled by its own loader, which the template hands to an `app-loaded`. A forced reload of the
 * report also expires the chart, so the chart follows the report although it takes no pull of its
 * own. The trainer's permissions decide which figures carry a value and whether the chart is
 * drawn.
 */
import { Component, computed, ElementRef, inject, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { EventService } from '#calendar/data/event.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { NavParamsService } from '#core/page/nav-params.service';
import { BusinessService } from '#core/rules/business.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { DashboardSummaryChartComponent } from '#core/ui/chart/bar-chart';
import { Figure, Tiles } from '#core/ui/display/tiles';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { toSummaryChart } from './summary-chart';

const NONE = '-';

/** The figures of this month and the payments of the last year. A tap on a figure opens the page that it is from. */
@Component({
  selector: 'app-dashboard-summary',
  imports: [Card, DashboardSummaryChartComponent, Face, Frame, Loaded, Tiles],
  template: `
    <app-frame title="Summary" [hasHead]="false">
      <app-loaded isReadOnly [slice]="slice().report" [load]="getSummaryReport" [placeholders]="5">
        <ng-template><app-tiles [figures]="figures()" /></ng-template>
      </app-loaded>
      <app-loaded
        #graph
        isReadOnly
        [hidden]="!isAllowFinances()"
        [slice]="slice().chart"
        [load]="getDashboardChart"
        [placeholders]="3"
        [canPull]="false"
      >
        <ng-template>
          @if (isAllowFinances() && slice().chart.setting; as chart) {
            <app-card heading="Payments recorded" isPadded>
              @if (chart.values.length) {
                <app-dashboard-summary-chart-component [values]="chart.values" [labels]="chart.labels" />
              } @else {
                <app-face image="assets/img/graphs_empty.svg" text="No payments yet" />
              }
            </app-card>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class DashboardSummaryPage {
  private readonly business = inject(BusinessService);
  private readonly eventService = inject(EventService);
  private readonly navParams = inject(NavParamsService);
  private readonly price = injectPrice();
  private readonly state = inject(StateService);
  /**
   * Read as an ElementRef, because `#graph` sits on a component and the query would otherwise give
   * the component instance, which has no `closest`.
   */
  private readonly graph = viewChild<unknown, ElementRef<HTMLElement>>('graph', { read: ElementRef });

  protected readonly slice = computed(() => this.state.dashboardState.summary);
  protected readonly isAllowFinances = computed(() => this.business.trainerAllowed(Trainer.FINANCES_PERMISSION));
  private readonly isAllowClients = computed(() => this.business.trainerAllowed(Trainer.CLIENTS_PERMISSION));

  /**
   * A figure that the trainer may not see gets the value false, since `&&` stops before the price
   * or the count. A count that is missing shows the dash, while a count of 0 stays 0, because `??`
   * replaces only null and undefined.
   */
  protected readonly figures = computed((): Figure[] => {
    const report = this.slice().report.setting;
    return [
      {
        label: 'Revenue',
        value: this.isAllowFinances() && this.price(report.earned_this_month),
        note: 'This month',
        picture: 'payments',
        open: () => this.scrollToRevenueGraph(),
      },
      {
        label: 'Bookings',
        value: report.bookings_this_month ?? NONE,
        note: 'This month',
        picture: 'session',
        open: () => this.navParams.open('/tabs/calendar'),
      },
      {
        label: 'Outstanding',
        value: this.isAllowFinances() && this.price(report.total_owing_reconciled),
        picture: 'balance',
        open: () => this.navParams.open('/finances/balances'),
      },
      {
        label: 'Active clients',
        value: this.isAllowClients() && (report.clients_active ?? NONE),
        picture: 'people',
        open: () => this.gotoClientList(Client.ACTIVE_STATUS),
      },
      {
        label: 'Lead clients',
        value: this.isAllowClients() && (report.clients_waiting ?? NONE),
        picture: 'lead',
        open: () => this.gotoClientList(Client.LEAD_STATUS),
      },
    ];
  });

  protected readonly getSummaryReport = async (isForced: boolean) => {
    // Done before the request, so the chart is expired even when the report then fails to load.
    if (isForced) this.slice().chart.expire();
    return dataOf(await this.eventService.getSummaryReport());
  };

  /**
   * The conversion happens before the result is handed over, so the template finds `values` and
   * `labels` ready and can test `values.length` for the empty picture.
   */
  protected readonly getDashboardChart = async () =>
    toSummaryChart(dataOf(await this.eventService.getDashboardChart()).payments_recorded);

  /**
   * The status travels as a navigation parameter, so both client tiles open the same page and
   * differ only in this value.
   */
  private readonly gotoClientList = (status: string) => this.navParams.open('/clients-list', { status });

  private scrollToRevenueGraph(): void {
    // The chart is the last thing on the page, so scrolling to the bottom over 300 milliseconds
    // brings it into view. The optional chain makes the tap do nothing while there is no chart
    // element or no `ion-content` around it.
    void this.graph()?.nativeElement.closest('ion-content')?.scrollToBottom(300);
  }
}

export const DashboardSummaryModule: Routes = [{ path: '', component: DashboardSummaryPage }];
