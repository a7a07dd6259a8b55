import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { isObject } from '#core/format/objects';
import { Brand } from '#core/state/slices/brand';
import { StateService } from '#core/state/state.service';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

export const contactLines = ({ contact }: Brand): readonly string[] =>
  isObject(contact) ? Object.values(contact).map(String) : [];

/** How to reach the business behind the brand. */
@Component({
  selector: 'app-settings-business-contact',
  imports: [Card, Frame, RichHtml],
  template: `
    <app-frame title="Business contact info" home="/setting-menu">
      @if (lines().length) {
        <app-card>
          @for (line of lines(); track $index) {
            <div class="padded" [appRichHtml]="line"></div>
          }
        </app-card>
      }
    </app-frame>
  `,
  styles: 'div + div { border-top: 1px solid var(--line) }',
})
export class BusinessContactPage {
  private readonly state = inject(StateService);
  protected readonly lines = computed(() => contactLines(this.state.brand));
}

export const SettingsBusinessContactPageModule: Routes = [{ path: '', component: BusinessContactPage }];
