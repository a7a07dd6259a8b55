/*
 * A form for a family member's first name, last name and relationship, used for adding and for
 * editing. The presence of the member input decides between the two. Saving first checks the
 * required names, then sends the form together with the parent's id, and on success the dialog
 * closes and the list's refresh callback has been handed over to run. The draft holds the values
 * that the fields edit.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientFamilyService, FamilyMember } from '#clients/data/client-family.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectDraft } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
import { Field } from '#core/ui/form/field';
import { injectMarks, required } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';

/**
 * Picks just the three editable fields, so nothing else of the member gets into the request
 * through the form. Without a member all three are undefined, which is the blank form for adding.
 */
const formOf = (member?: FamilyMember) => ({
  first: member?.first,
  last: member?.last,
  family_member_relationship: member?.family_member_relationship,
});

/** Adds a member to a family, or changes one's name and relationship. */
@Component({
  selector: 'app-client-family-member-popup-component',
  imports: [Field, IonButton, Popup, TextDirective],
  template: `
    @let form = draft.record();
    <app-popup [title]="member() ? 'Edit family member' : 'Add family member'">
      <app-field label="First name" isRequired [isWrong]="marks.wrong().has('first')"
        ><input [(text)]="form.first"
      /></app-field>
      <app-field label="Last name" isRequired [isWrong]="marks.wrong().has('last')"
        ><input [(text)]="form.last"
      /></app-field>
      <app-field label="Relationship"><input [(text)]="form.family_member_relationship" /></app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Cancel</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class ClientFamilyMemberPopupComponent {
  readonly member = input<FamilyMember>();
  /** The list that the member stands in. */
  readonly family = input.required<ListState<FamilyMember>>();
  /**
   * The account that the member is saved under, both for a new member and for an edit.
   */
  readonly parentClientId = input.required<string>();
  /** Called after a save. */
  readonly refresh = input.required<() => void>();
  readonly dialog = inject(DialogRef);

  private readonly familyService = inject(ClientFamilyService);

  /**
   * The first value comes from the row that was passed in and needs no request, while load asks
   * the list to renew that row. Both go through formOf so that they have the same shape.
   */
  protected readonly draft = injectDraft({
    first: () => formOf(this.member()),
    load: async () => formOf(await this.family().renew(this.member())),
  });
  /**
   * The relationship has no rule and may stay empty.
   */
  protected readonly marks = injectMarks<ReturnType<typeof formOf>>([
    required('first', ({ first }) => !first),
    required('last', ({ last }) => !last),
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    // Undefined when adding. It decides the success message and the once key as well as what is
    // sent.
    const client_id = this.member()?.id;
    // An addition has no id yet, so its once key is made from the parent's id, while an edit
    // passes false. The refresh input holds a function, so reading it here hands that function
    // over without calling it.
    void this.draft.save({
      once: !client_id && ['family member', this.parentClientId()],
      // The two ids come after the spread so that no form field can replace them.
      send: (form) =>
        this.familyService.saveFamilyAccount({ ...form, parent_client_id: this.parentClientId(), client_id }),
      expect: 'success',
      done: client_id ? 'Account successfully changed' : 'Account successfully added',
      refused: 'Unable to save account',
      stale: this.refresh(),
      next: () => this.dialog.close(),
    });
  }
}
