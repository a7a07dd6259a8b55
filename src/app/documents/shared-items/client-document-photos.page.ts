/*
 * Shows a client the documents shared with them alone and those shared with everyone, as two
 * cards. One request brings both lists, which are turned into documents with the newest first and
 * kept in `sections` for the template. A tap on a row's menu is handed to `SharedDocumentService`,
 * and nothing on this page changes a document.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { isAuthenticateRoute } from '#core/format/route-kinds';
import { SharedDocument } from '#core/models/clients/shared-document';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { ClientFilesService } from '../data/client-files.service';
import { READ_ONLY } from '../data/document-menu';
import { newestFirst } from '../data/documents';
import { SharedDocumentService } from '../data/shared-document.service';
import { DocumentRow } from '../widgets/document-row.widget';

interface Section {
  /**
   * Also the key by which the template tracks the sections, so two sections must not have the same
   * heading.
   */
  readonly heading: string;
  /**
   * May be empty: the card is still drawn, with a picture and a text in place of rows.
   */
  readonly files: readonly SharedDocument[];
}

/** What the business has shared with the signed-in client. */
@Component({
  selector: 'app-client-document-photos',
  imports: [Card, DocumentRow, Face, Frame, Loaded],
  template: `
    <app-frame title="Shared items" [back]="onBack">
      <app-loaded [slice]="sections" [load]="getFiles" [placeholders]="8">
        <ng-template>
          @for (section of sections.setting; track section.heading) {
            <app-card [heading]="section.heading">
              @for (file of section.files; track file.id) {
                <app-document-row [file]="file" hasMenu (menu)="onClick(file)" />
              } @empty {
                <app-face
                  image="assets/img/client_invoices_empty.svg"
                  text="Your trainer hasn't shared any items yet"
                />
              }
            </app-card>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class ClientDocumentPhotosPage {
  private readonly clientFiles = inject(ClientFilesService);
  private readonly navigation = inject(NavController);
  private readonly sharedDocumentService = inject(SharedDocumentService);
  private readonly state = inject(StateService);

  /**
   * Starts as an empty list because the template loops over `setting`.
   */
  protected readonly sections = itemState<readonly Section[]>({ setting: [] });

  protected readonly getFiles = async (): Promise<readonly Section[]> => {
    const { shared_individually, shared_globally } = dataOf(await this.clientFiles.getMyFiles());
    return [
      { heading: 'Shared items (only for me)', files: newestFirst(shared_individually) },
      { heading: 'Shared items (everyone)', files: newestFirst(shared_globally) },
    ];
  };

  /**
   * `READ_ONLY` leaves just view and download in the menu. Neither changes the document, so no
   * `onChange` is given. `opensDownload` makes a download open the file as well.
   */
  protected readonly onClick = (file: SharedDocument) =>
    this.sharedDocumentService.openActions(file, { hidden: READ_ONLY, opensDownload: true });

  /** Some businesses send their clients here right after the sign-in, which is no page to go back to. */
  protected readonly onBack = () => {
    const route = this.state.previousRoute;
    // The test for a missing route has to come first, since the later ones read it as text.
    // Sign-up is matched anywhere in the route, so `/client-signup/3` leads to the dashboard too,
    // while the page for choosing an account must match exactly.
    const isFirstPage =
      !route ||
      route === '/authentication-multi-accounts' ||
      route.includes('/client-signup') ||
      isAuthenticateRoute(route);
    return this.navigation.navigateBack(isFirstPage ? '/tabs/dashboard' : route);
  };
}

export const ClientDocumentPhotosPageModule: Routes = [{ path: '', component: ClientDocumentPhotosPage }];
