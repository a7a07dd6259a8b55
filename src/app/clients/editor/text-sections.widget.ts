/*
 * Two thin wrappers pair a client record with a fixed set of rows and leave the display to
 * `app-setting-rows`. Neither keeps any state of its own.
 */
import { Component, input } from '@angular/core';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { ClientRecord } from '../data/client-record';
import { GOAL_ROWS, PLAN_ROWS } from './info-rows';

@Component({
  selector: 'app-clients-assessments-component',
  imports: [SettingRows],
  template: `<app-setting-rows [rows]="ROWS" [record]="client()" [isReadOnly]="isInfoOnly()" />`,
})
export class ClientsAssessmentsComponent {
  readonly client = input.required<ClientRecord>();
  /**
   * Passed on as `isReadOnly`. The plan section below has no such switch, so its host cannot lock
   * it.
   */
  readonly isInfoOnly = input(false);
  protected readonly ROWS = GOAL_ROWS;
}

@Component({
  selector: 'app-clients-plan-nutrition-component',
  imports: [SettingRows],
  template: `<app-setting-rows [rows]="ROWS" [record]="client()" />`,
})
export class ClientsPlanNutritionComponent {
  readonly client = input.required<ClientRecord>();
  protected readonly ROWS = PLAN_ROWS;
}
