/*
 * Carries a document through what a user can do with it, from picking it on the device to removing
 * it from the server. A new file goes from `upload` to `openAddPopup`; a stored one can enter
 * through `openActions`, which leads the chosen entry to `perform`. Saves and removals go through
 * `run`, to the client's files if there is an owner and otherwise to the shared documents. The
 * outcome travels back to the caller, which updates its own list, as this service keeps no
 * documents.
 */
import { inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { format } from 'date-fns';
import { AlertService } from '#core/feedback/alert.service';
import { AppConstants } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { html, Text } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { businessNow } from '#core/format/business-time';
import { downloadName, extensionOf, splitName } from '#core/data/file-names';
import { getFileSize } from '#core/format/units';
import { SharedDocument } from '#core/models/clients/shared-document';
import { CameraService } from '#core/native/camera.service';
import { downloadFile } from '#core/native/download';
import { FilePicker } from '#core/native/file-picker';
import { openOutside } from '#core/native/open-outside';
import { StorageService } from '#core/storage/storage.service';
import { SharedDocumentAddPopupComponent } from '../widgets/add-popup.dialog';
import { DocumentActionsModalComponent } from '../widgets/document-actions.dialog';
import { SharedDocumentEditPopupComponent } from '../widgets/edit-popup.dialog';
import { SharedDocumentPreviewPopupComponent } from '../widgets/preview-popup.dialog';
import { ClientFilesService } from './client-files.service';
import { DocumentAction, documentEntries, DocumentMenu, DocumentOwner } from './document-menu';
import { DocumentRequestsService } from './document-requests.service';
import { PickedFile, UploadTarget } from './documents';

/**
 * Shared by the add, preview and edit dialogs. The action menu opens as a sheet instead.
 */
const POPUP = { shape: 'popup', isLocked: true } as const;
const OPEN_ELSEWHERE = { header: 'Download', message: 'The file opens in a new tab.', yes: 'Open', isInTap: true };
const REDUCTION = { size: 600, quality: 40 };

/** Everything that a user does with a file: pick, upload, download, view, share, rename, remove. */
@Service()
export class SharedDocumentService {
  private readonly alert = inject(AlertService);
  private readonly camera = inject(CameraService);
  private readonly clientFiles = inject(ClientFilesService);
  private readonly dialogs = inject(DialogService);
  private readonly picker = inject(FilePicker);
  private readonly requests = inject(DocumentRequestsService);
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly run = injectRun();

  /** Lets the user pick a file of an accepted type. Nothing is sent yet: see `openAddPopup`. */
  async upload(): Promise<PickedFile | undefined> {
    const isPhoto = Capacitor.getPlatform() === 'ios';
    const content = await (isPhoto ? this.pickPhoto() : this.picker.pick(SharedDocument.ACCESS_TYPE));
    // Nothing was picked, so it ends without a toast. The two checks below do tell the user why a
    // file was turned down.
    if (!content) return undefined;
    // The picker was given the same types, but a photo from the library has not passed through it,
    // so the type is checked here for both.
    if (!SharedDocument.ACCESS_TYPE.includes(content.type)) {
      this.toast.danger('The file format is not accepted. Please try again');
      return undefined;
    }
    // Android's chooser also lists files that are not on the device, and gives them as empty.
    if (!content.size) {
      this.toast.danger('Can not get file from SD card & Cloud data');
      return undefined;
    }
    // A photo's name is only a timestamp with `.jpg`, and the user is offered it without the
    // ending. A picked file keeps its full name.
    const filename = isPhoto ? splitName(content.name).stem : content.name;
    return { filename, extention: extensionOf(content), size: getFileSize(content.size), content };
  }

  /** Resolves with whether the file was uploaded. */
  async openAddPopup(file: PickedFile, target: UploadTarget): Promise<boolean> {
    // The dialog closes with true only after an upload. Leaving it by any other way counts as not
    // uploaded.
    return !!(await this.dialogs.open(SharedDocumentAddPopupComponent, { file, target }, POPUP));
  }

  /** `download(SharedDocument.pdf('Payment 7.pdf', address), true)` saves the file and opens it. */
  async download(file: SharedDocument, isViewAfterDownload = false, tab?: Window | null): Promise<void> {
    const address = file.original_file;
    const token = this.storage.getToken();
    // Looks for the session token in the address, both as it is and URL-encoded, since a query
    // string may hold either form. Such an address is not opened in another window: a blocked
    // download then ends in the error toast.
    const isSecret = !!token && [token, encodeURIComponent(token)].some((form) => address?.includes(form));
    const loading = this.toast.loading('Downloading...');
    // Failures are expected back as a result, such as `blocked`. A rejection would skip the next
    // line and leave the loading toast on the screen.
    const result = await downloadFile(address, downloadName(file), isViewAfterDownload, tab);
    this.toast.hide(loading);

    if (result === 'done') this.toast.info('Download file completed');
    else if (result === 'no-viewer') this.toast.danger('Do not have application to open this file format');
    else if (result === 'blocked' && !isSecret) {
      // Reached only for a blocked download whose address holds no token. If the user declines,
      // nothing more is shown.
      if (await this.alert.confirm(OPEN_ELSEWHERE)) await openOutside(address);
    } else this.toast.danger(AppConstants.CLIENT_ERROR_MESSAGE);
  }

  onView(file: SharedDocument): Promise<void> {
    // Photos are previewed inside the app. Other files are downloaded and then opened.
    return file.isPhoto ? this.openImagePreviewPopup(file) : this.download(file, true);
  }

  async openImagePreviewPopup(file: SharedDocument): Promise<void> {
    await this.dialogs.open(SharedDocumentPreviewPopupComponent, { file }, POPUP);
  }

  /** Shows the menu of a document and does what is chosen. `onChange` gets the saved copy, or null after a removal. */
  async openActions(item: SharedDocument, menu: DocumentMenu, onChange?: (file: SharedDocument | null) => void) {
    // Passes a change on to `onChange` and tells whether there was one. Null means removed and
    // undefined means nothing changed, so the tests compare with undefined: a plain truth test
    // would lose removals.
    const act = async (action: DocumentAction) => {
      const changed = await this.perform(action, item, menu);
      if (changed !== undefined) onChange?.(changed);
      return changed !== undefined;
    };
    // Entries that keep the menu open get an `attempt`, which does the work while the menu is
    // still showing. The others have none and run after it has closed.
    const entries = documentEntries(item, menu).map((entry) =>
      menu.staysOpenFor?.includes(entry.key) ? { ...entry, attempt: () => act(entry.key) } : entry,
    );
    const action = await this.dialogs.open(DocumentActionsModalComponent, { item, entries }, { shape: 'sheet' });
    // An action from `staysOpenFor` has already run through its `attempt`. Without this check it
    // would run a second time, and a removal would ask again.
    if (action && !menu.staysOpenFor?.includes(action)) await act(action);
  }

  /** Resolves with the renamed copy once it is saved. */
  async openEditPopup(file: SharedDocument, owner?: DocumentOwner): Promise<SharedDocument | undefined> {
    // Only the stem is offered for editing. The suffix is put back by `renamed`, so the file keeps
    // its ending whatever is typed.
    const { stem, suffix } = splitName(file.public_filename);
    const renamed = (name: string) => file.with({ public_filename: name + suffix });
    const save = (name: string) => this.save(renamed(name), 'File name has been successfully changed', owner);
    const name = await this.dialogs.open(SharedDocumentEditPopupComponent, { name: stem, save }, POPUP);
    // Builds the result with the same `renamed` that `save` used, so the caller gets the name that
    // was sent. Leaving the dialog without a name gives undefined.
    return name ? renamed(name) : undefined;
  }

  /** Resolves with whether the document was removed. */
  async openDeleteConfirm({ id }: SharedDocument, owner?: DocumentOwner): Promise<boolean> {
    return !!(await this.run({
      removes: true,
      ask: { message: 'Are you sure you want to remove this file?' },
      send: () => (owner ? this.clientFiles.deleteClientFile(id) : this.requests.delete(id)),
      done: 'File has been successfully removed',
      refused: AppConstants.SERVER_ERROR_MESSAGE,
    }));
  }

  /**
   * Resolves with the changed document, with null after a removal, or with undefined if nothing
   * changed. View and download end in undefined, so they never reach `onChange`.
   */
  private async perform(action: DocumentAction, file: SharedDocument, menu: DocumentMenu) {
    const { owner } = menu;
    if (action === 'share' || action === 'unshare') return this.onShare(file, action === 'share', owner);
    if (action === 'edit') return this.openEditPopup(file, owner);
    if (action === 'remove') return (await this.openDeleteConfirm(file, owner)) ? null : undefined;
    await (action === 'view' ? this.onView(file) : this.download(file, menu.opensDownload));
    return undefined;
  }

  /**
   * Only the message for sharing depends on the owner, as it names who can now see the file. The
   * changed document is returned only if the save succeeded, so a list does not show a state that
   * the server refused.
   */
  private async onShare(file: SharedDocument, is_shared: boolean, owner?: DocumentOwner) {
    const changed = file.with({ is_shared });
    const shared = owner
      ? html`You have shared this file for ${owner.first} ${owner.last}. They can access it from their client area`
      : 'You have shared this file with all of your clients. They can access it from their client area';
    return (await this.save(changed, is_shared ? shared : 'File has been unshared', owner)) ? changed : undefined;
  }

  private async save(file: SharedDocument, done: Text, owner?: DocumentOwner): Promise<boolean> {
    return !!(await this.run({
      // With an owner the request also needs the client's id, while the business's own documents
      // are saved by file alone.
      send: () => (owner ? this.clientFiles.saveClientFile(owner.id, file) : this.requests.save(file)),
      expect: 'success',
      done,
      refused: AppConstants.ALL_FIELDS_REQUIRED_MESSAGE,
    }));
  }

  /** The photo library gives no file name, so the time stands in for it. */
  private async pickPhoto(): Promise<File | undefined> {
    // A rejected call, for whatever reason, is treated like choosing no picture: `upload` then
    // ends quietly.
    const address = await this.camera.takePicture('library', REDUCTION).catch(() => undefined);
    if (!address) return undefined;
    // The camera service gives an address and not a file, so the picture is read from there into a
    // blob.
    const picture = await (await fetch(address)).blob();
    return new File([picture], `${format(businessNow(), 'yyyyMMddHHmmss')}.jpg`, { type: picture.type });
  }

  // No screen uses what follows.

  /** A quarter turn further. A full turn is stored as 360, never as 0. */
  getRotate(rotate = 0): number {
    return (rotate % SharedDocument.ROTATE_360) + SharedDocument.DEGREE_ROTATION;
  }
}
