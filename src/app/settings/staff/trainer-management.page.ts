/*
 * Lists the staff in an active and a deactivated tab and leads to the details page. Both tabs draw
 * on the one `list`, loaded by `getTrainers`, and differ only in the `show` filter they pass to
 * it. Tapping a row and adding someone both go through `open`, which puts an id or the word
 * "create" into the address.
 */
import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TrainerService } from '#core/data/trainer.service';
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { NavParamsService } from '#core/page/nav-params.service';
import { listState } from '#core/state/list-state';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';

/**
 * The two filters are each other's opposite, so a member appears in exactly one tab. `key` ties a
 * tab to its pane and to `activeTab`, and `empty` is the text for a tab without rows.
 */
const TABS = [
  { key: 'active', title: 'Active', empty: 'No active staff', show: (member: Trainer) => !member.is_deactivated },
  {
    key: 'deactivated',
    title: 'Deactivated',
    empty: 'No deactivated staff',
    show: (member: Trainer) => member.is_deactivated,
  },
];

/** The business's staff, the owner first. */
@Component({
  selector: 'app-trainer-management',
  imports: [Badge, Frame, IonButton, IonIcon, List, ListRow, Pane, Row, Tabbed],
  template: `
    <app-frame
      title="Staff management"
      home="/setting-menu"
      [isScrolled]="false"
      [addLabel]="list.items.length ? 'New Staff' : ''"
      (add)="onAddTrainer()"
    >
      <app-tabbed [tabs]="TABS" [(active)]="activeTab">
        @for (tab of TABS; track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-list
              [load]="getTrainers"
              [show]="tab.show"
              [first]="isOwner"
              [placeholders]="12"
              [emptyText]="tab.empty"
              emptyImage="assets/img/upcoming_events_empty.svg"
            >
              <app-list-row
                *appRow="let member of list"
                isButton
                [title]="member.fullName"
                [lines]="[member.is_owner && 'Account Owner']"
                [person]="{
                  photo: member.photo,
                  first: member.first_name,
                  last: member.last_name,
                  color: member.avatar_color,
                  isStaff: true,
                }"
                (open)="open(member.id)"
              >
                @if (isTrainer(member)) {
                  <app-badge tone="brand">Trainer</app-badge>
                }
              </app-list-row>
              <ion-button empty (click)="onAddTrainer()"
                ><ion-icon slot="start" name="add-outline" aria-hidden="true" />New Staff</ion-button
              >
            </app-list>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class TrainerManagementPage {
  private readonly navParams = inject(NavParamsService);
  private readonly trainerService = inject(TrainerService);

  protected readonly TABS = TABS;
  /**
   * Has to be one of the keys in `TABS`.
   */
  protected readonly activeTab = signal('active');
  /**
   * Also decides whether the frame offers "New Staff": with no items at all the label is empty,
   * and the button inside the empty list takes its place.
   */
  protected readonly list = listState<Trainer>({ pageSize: 0, timeRefresh: 0 });
  /**
   * An arrow property, because the list receives it as a value and calls it without this page as
   * `this`.
   */
  protected readonly getTrainers = () => this.trainerService.getAllFresh();
  /**
   * Given to the list as `first`, which puts the owner on top.
   */
  protected readonly isOwner = (member: Trainer) => member.is_owner;
  /**
   * An imported function is out of a template's reach unless the class exposes it.
   */
  protected readonly isTrainer = isTrainer;

  /**
   * "create" takes the place of an id; the details page recognises the word and starts an empty
   * form.
   */
  protected onAddTrainer(): void {
    this.open('create');
  }

  protected open(id: string): void {
    void this.navParams.open(`/trainer-management/${id}`);
  }
}

export const TrainerManagementModule: Routes = [{ path: '', component: TrainerManagementPage }];
