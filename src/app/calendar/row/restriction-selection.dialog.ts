/*
 * Offers two pickers, one for packages and one for memberships, that differ only in their texts
 * and inputs. Both hand the rows and the selected ids to the shared picker and close the dialog
 * with its result unchanged. Ticking a row also passes through a notice, built once per component,
 * that names the related items the choice brings along.
 */
import { Component, inject, input } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { html, joinMarkup, nameHtml } from '#core/format/markup';
import { serverHtml } from '#core/format/server-html';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';
import { RestrictionChoice } from '../data/event.service';

const look = ({ text }: RestrictionChoice): PickerRow => ({ title: nameHtml(text) });

/** The service appends it to the name of an item from which others were made. */
const RELATED_MARK = ' (has related)';

/** Ticking such an item shows which related ones can then be used for the class too. */
function injectRelatedNotice(title: string, created: string, use: string) {
  const alert = inject(AlertService);
  return ({ text, related, related_items }: RestrictionChoice) => {
    // Both the flag and the list are needed: without them there is nothing to tell, and the name
    // cannot be expected to end in the mark.
    if (!related || !related_items) return;
    // Cuts the 14 characters of the mark off the end, so 'Gold (has related)' is shown as 'Gold'.
    // The cut goes by length alone and does not look for the mark.
    const original = nameHtml(text.slice(0, -RELATED_MARK.length));
    const message = [html`${created} <b>${original}</b>. ${use}`, '', html`<b>${serverHtml(related_items)}</b>`];
    // Not awaited, so the tick does not wait for the notice to be closed.
    void alert.info(joinMarkup(message), title);
  };
}

/** Chooses packages that a class can be booked with. */
@Component({
  selector: 'app-package-multi-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Packages"
      emptyText="No package found"
      moreText="Loading more packages..."
      isMany
      [rows]="packages()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (ticked)="tellRelated($event)"
      (closed)="dialog.close($event)"
    />
  `,
})
export class PackageMultiSelectionComponent {
  readonly packages = input<readonly RestrictionChoice[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);
  /**
   * The template can only reach members of the class, so the shared function is repeated as a
   * field.
   */
  protected readonly look = look;
  protected readonly tellRelated = injectRelatedNotice(
    'Related Packages',
    'The following related packages are created from the original',
    'If you select this package then the client can also use these related packages to book the class:',
  );
}

/** Chooses memberships that a class can be booked with. */
@Component({
  selector: 'app-membership-multi-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Memberships"
      emptyText="No membership found"
      moreText="Loading more memberships..."
      isMany
      [rows]="memberships()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (ticked)="tellRelated($event)"
      (closed)="dialog.close($event)"
    />
  `,
})
export class MembershipMultiSelectionComponent {
  readonly memberships = input<readonly RestrictionChoice[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);
  protected readonly look = look;
  /**
   * The same notice as for packages, worded for memberships.
   */
  protected readonly tellRelated = injectRelatedNotice(
    'Related Memberships',
    'The following related memberships are created from the original',
    'If you select this membership then the client can also use these related memberships to book the class:',
  );
}
