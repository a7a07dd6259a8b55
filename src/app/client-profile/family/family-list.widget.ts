/*
 * Loads a family into the shared client state, lists its members except the account itself, and
 * lets the user add, edit or remove them. A click on a row opens a menu that leads to the dialog
 * or to a confirmed removal. Both get the same refresh callback, which marks the list stale and
 * then tells the page through changed. Pages also use the family state and openFamilyMember
 * through a template reference.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClientFamilyService, FamilyMember } from '#clients/data/client-family.service';
import { isSameId } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientFamilyMemberPopupComponent } from './family-member.dialog';

/** The other accounts of a family, for its trainer and for its main account alike. */
@Component({
  selector: 'app-family-list',
  imports: [IonButton, IonIcon, List, ListRow, Row],
  template: `
    <app-list
      [load]="getFamilyMembers"
      [show]="isMember"
      [placeholders]="12"
      emptyText="No family members added"
      emptyImage="assets/img/memberships_empty.svg"
    >
      <app-list-row
        *appRow="let member of family()"
        [person]="personOf(member)"
        [title]="nameOf(member)"
        [lines]="[member.family_member_relationship]"
        [isButton]="canEdit()"
        endIcon="ellipsis-vertical-outline"
        (open)="onClick(member)"
      />
      @if (canEdit()) {
        <ion-button empty="add" (click)="openFamilyMember()">
          <ion-icon slot="start" name="add-outline" aria-hidden="true" />New family member
        </ion-button>
      }
    </app-list>
  `,
})
export class FamilyList {
  readonly accountId = input.required<string>();
  /**
   * When false, rows are no buttons and the add button below an empty list is gone.
   * openFamilyMember doesn't look at it, so a page with its own add button has to hide that button
   * itself.
   */
  readonly canEdit = input(true);
  /** A member was added, changed or removed. */
  readonly changed = output();

  private readonly dialogs = inject(DialogService);
  private readonly familyService = inject(ClientFamilyService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();
  private readonly state = inject(StateService);

  /**
   * Public because the pages read isInit from it to hold back their add button.
   */
  readonly family = computed(() => this.state.clientsState.management.family);
  protected readonly personOf = personOf;
  protected readonly nameOf = ({ first, last }: FamilyMember) => `${first} ${last}`;
  /**
   * Filters only what is shown, and the loaded rows stay whole. With accountId 1 and rows 1, 2 and
   * 3, the list shows 2 and 3.
   */
  protected readonly isMember = ({ id }: FamilyMember) => !isSameId(id, this.accountId());
  /**
   * Fetches the whole family in one request, without a page number.
   */
  protected readonly getFamilyMembers = async () =>
    rowsOf(await this.familyService.getFamilyAccounts(this.accountId()));

  /**
   * An arrow function, because it is handed to the dialog and to run as a bare callback and would
   * lose its this as a method. The list is marked stale before the page hears of the change.
   */
  private readonly refresh = () => {
    this.family().markStale();
    this.changed.emit();
  };

  /**
   * Without a member the dialog adds one, with a member it edits that one. The dialog is opened by
   * a service and not from this template, so it can't report through an output and gets refresh as
   * an input instead.
   */
  openFamilyMember(member?: FamilyMember): void {
    const inputs = { member, family: this.family(), parentClientId: this.accountId(), refresh: this.refresh };
    void this.dialogs.open(ClientFamilyMemberPopupComponent, inputs, { shape: 'popup', isLocked: true });
  }

  /**
   * An answer other than edit or remove, such as none when the menu is dismissed, changes nothing.
   */
  protected async onClick(member: FamilyMember): Promise<void> {
    const action = await this.openMenu(this.nameOf(member), EDIT_OR_REMOVE);
    if (action === 'edit') this.openFamilyMember(member);
    if (action === 'remove') this.onDelete(member);
  }

  private onDelete(member: FamilyMember): void {
    void this.run({
      removes: true,
      ask: {
        header: 'Remove family account',
        message: html`Are you sure you want to remove the <b>${this.nameOf(member)}</b> account?`,
      },
      // Sends the member's own id, not the accountId of the family it is listed under.
      send: () => this.familyService.deleteFamilyAccount(member.id),
      expect: 'success',
      done: 'Family Account successfully removed',
      refused: 'Unable to remove account',
      stale: this.refresh,
    });
  }
}
