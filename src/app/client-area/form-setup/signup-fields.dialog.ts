import { Component, computed, inject, signal } from '@angular/core';
import { ClientAreaService } from '#core/data/client-area.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { ClientAreaSettings } from '#core/models/settings/client-area-settings';
import { injectDraft } from '#core/feedback/draft';
import { dataOf } from '#core/state/loaded-state';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Choice, plainOptions } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TcControlComponent } from '#core/ui/form/tc-control';
import { Tick } from '#core/ui/form/tick';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Loaded } from '#core/ui/lists/loaded';
import { SignupFieldRow, signupFieldRows, signupFieldsRequest } from './signup-fields';

/** Which details a new client is asked for, and which of them are required. */
@Component({
  selector: 'app-signup-form-custom-modal',
  imports: [Card, Choice, Field, Frame, Loaded, PlainPipe, Switch, TabStrip, TcControlComponent, Tick],
  template: `
    <app-frame #frame title="Client sign up form fields" action="Save" [slice]="draft.slice" (confirm)="onSave()">
      <app-tab-strip below [tabs]="tabs" [(active)]="tab" (activeChange)="frame.scrollToTop()" />
      <app-loaded [slice]="draft.slice" [load]="draft.load">
        <ng-template>
          <app-card>
            @if (tab() === 'fields') {
              @for (row of rows(); track $index) {
                <div class="row" role="group" [attr.aria-label]="row.name | plain">
                  <app-tick
                    [label]="row.name"
                    [checked]="row.value"
                    [disabled]="row.disabled"
                    (checkedChange)="show(row, $event)"
                  />
                  <app-switch
                    class="text-small"
                    label="required"
                    [(checked)]="row.mandatory"
                    [disabled]="row.disabled"
                  />
                </div>
              }
            } @else {
              @for (row of shown(); track $index) {
                <app-field [label]="row.name" [isRequired]="row.mandatory">
                  @if (row.key === 'gender') {
                    <app-choice [options]="genders" [(chosen)]="gender" />
                  } @else {
                    <input autocomplete="off" />
                  }
                </app-field>
              }
              <div class="padded"><app-tc-control /></div>
            }
          </app-card>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
  styles: `
    .row {
      display: grid;
      grid-template-columns: minmax(0, 1fr) 165px;
      align-items: center;
    }

    .row + .row {
      border-top: 1px solid var(--line);
    }

    .row > * {
      border: 0;
    }
  `,
})
export class SignupFormCustomModalComponent {
  readonly dialog = inject(DialogRef);

  private readonly clientAreaService = inject(ClientAreaService);

  protected readonly tabs = [
    { key: 'fields', title: 'Fields' },
    { key: 'preview', title: 'Preview' },
  ];
  protected readonly tab = signal('fields');
  protected readonly genders = plainOptions(['Not applicable', 'Male', 'Female']);
  protected readonly gender = signal('Not applicable');
  protected readonly draft = injectDraft({
    load: async () => {
      const service = this.clientAreaService;
      const [fields, settings] = await Promise.all([service.getCustomSignupFields(), service.getClientAreaSettings()]);
      const rows = signupFieldRows(dataOf(fields), ClientAreaSettings.read(dataOf(settings)));
      return Object.fromEntries(rows.map((row) => [row.key, row]));
    },
  });
  protected readonly rows = computed(() => Object.values(this.draft.record()));
  protected readonly shown = computed(() => this.rows().filter(({ value, isTc }) => value && !isTc));

  protected show(row: SignupFieldRow, isShown: boolean): void {
    row.value = isShown;
    row.mandatory &&= isShown;
  }

  protected onSave() {
    return this.draft.save({
      send: (rows) => this.clientAreaService.saveCustomSignupFields(signupFieldsRequest(Object.values(rows))),
      done: 'Settings has been saved!',
      refused: DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      then: () => this.dialog.close(),
    });
  }
}
