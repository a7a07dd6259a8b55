import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ClientFamilyService, FamilyMember } from '#clients/data/client-family.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { injectMarks, required } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';

type Form = Record<'first' | 'last' | 'family_member_relationship', string | undefined>;

/** Adds a member to a family, or changes one's name and relationship. */
@Component({
  selector: 'app-client-family-member-popup-component',
  imports: [Field, IonButton, Popup, TextDirective],
  template: `
    <app-popup [title]="member() ? 'Edit family member' : 'Add family member'">
      <app-field label="First name" isRequired [isWrong]="marks.wrong().has('first')"
        ><input [(text)]="form().first"
      /></app-field>
      <app-field label="Last name" isRequired [isWrong]="marks.wrong().has('last')"
        ><input [(text)]="form().last"
      /></app-field>
      <app-field label="Relationship"><input [(text)]="form().family_member_relationship" /></app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Cancel</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class ClientFamilyMemberPopupComponent {
  readonly member = input<FamilyMember>();
  readonly parentClientId = input.required<string>();
  /** Called after a save. */
  readonly refresh = input.required<() => void>();
  readonly dialog = inject(DialogRef);

  private readonly familyService = inject(ClientFamilyService);
  private readonly run = injectRun();

  protected readonly form = computed(() => {
    const { first, last, family_member_relationship } = this.member() ?? {};
    return live<Form>({ first, last, family_member_relationship });
  });
  protected readonly marks = injectMarks<Form>([
    required('first', ({ first }) => !first),
    required('last', ({ last }) => !last),
  ]);

  protected onSave(): void {
    if (!this.marks.check(this.form())) return;
    const client_id = this.member()?.id;
    void this.run({
      once: !client_id && ['family member', this.parentClientId()],
      send: () =>
        this.familyService.saveFamilyAccount({ ...this.form(), parent_client_id: this.parentClientId(), client_id }),
      expect: 'success',
      done: client_id ? 'Account successfully changed' : 'Account successfully added',
      refused: 'Unable to save account',
      stale: this.refresh(),
      next: () => this.dialog.close(),
    });
  }
}
