import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Reminder } from '#core/models/calendar/dashboard';
import { Menu, MenuEntry } from '#core/ui/layout/menu';

type ReminderAction = 'remove' | 'edit' | 'star';

@Component({
  selector: 'app-dashboard-reminder-popover-component',
  imports: [Menu],
  template: `
    <app-menu [entries]="entries()">
      <div class="padded">
        <b class="pre-line">{{ reminder().description }}</b>
        <div class="text-small text-soft">{{ reminder().dateDisplay }}</div>
      </div>
    </app-menu>
  `,
  styles: 'b { overflow-wrap: anywhere }',
})
export class DashboardReminderPopoverComponent {
  readonly reminder = input.required<Reminder>();
  readonly dialog = inject<DialogRef<ReminderAction>>(DialogRef);

  protected readonly entries = computed((): MenuEntry<ReminderAction>[] => {
    const { client_id, is_starred } = this.reminder();
    return [
      { key: 'remove', label: 'Remove', icon: 'checkmark-outline' },
      ...(client_id ? [] : [{ key: 'edit', label: 'Edit', icon: 'create-outline' } as const]),
      { key: 'star', label: is_starred ? 'Unhighlight' : 'Highlight', icon: 'star-outline' },
    ];
  });
}
