/*
 * Builds the dialog in which the categories of one kind of service are edited. The injections run
 * once, when the outer function is called, so that call needs an injection context such as a field
 * initializer; the function it returns can run at any later time. It takes the wording of the
 * kind, ties the dialog's load, add, rename and remove to the two services, and waits for the
 * result.
 */
import { inject } from '@angular/core';
import { ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { DialogService } from '#core/feedback/dialog.service';
import { ManageNamesDialog } from '#core/ui/names/manage-names.dialog';
import { NameKind } from '#core/ui/names/name-kind';
import { CATALOGUE_KINDS } from '../data/catalogue-kinds';
import { CatalogueService } from '../data/catalogue.service';

/** Opens the category manager of a kind, and resolves with whether a category was added, renamed or removed. */
export function injectManageCategories(): (type: ServiceType) => Promise<boolean> {
  const catalogue = inject(CatalogueService);
  const dialogs = inject(DialogService);
  const service = inject(ServiceCateService);

  return async (type) => {
    const { word, manageTitle } = CATALOGUE_KINDS[type];
    const kind: NameKind = {
      title: manageTitle,
      titleNoun: `${word} Category`,
      noun: `${word} category`,
      shortNoun: 'category',
      emptyText: 'No categories found',
      emptyImage: 'assets/img/client_workouts_empty.svg',
      addLabel: 'New category',
      // Going through the catalogue also stores the list in the shared state, so the pages behind
      // the dialog see it too.
      load: () => catalogue.getCategories(type),
      add: (name) => service.addCategory(type, { name }),
      rename: (id, name) => service.editCategory(id, { name }),
      remove: (id) => service.removeCategory(id),
    };
    // Whatever the dialog resolves with becomes a boolean, so undefined counts as no change.
    return !!(await dialogs.open(ManageNamesDialog, { kind }));
  };
}
