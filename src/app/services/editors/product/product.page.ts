import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { PersonHeader } from '#clients/widgets/person-header.widget';
import { FileService } from '#core/ui/pickers/file.service';
import { ToastService } from '#core/feedback/toast.service';
import { isTrue } from '#core/format/checks';
import { PhotoAction } from '#core/models/account/photo-action';
import { injectHandOver } from '#core/page/hand-over';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { ProductService } from '../../data/product.service';
import { ServicesPurchasingControlComponent } from '../../widgets/purchasing-control.widget';
import { EditorFrame } from '../editor-frame.widget';
import { EDITOR_TEXTS } from '../editor-texts';
import { ServiceEditor } from '../service-editor';
import { assignmentBody, PRODUCT_RULES, productBody, ProductForm, productForm } from './product-form';
import { assignmentRows, STOCK_ROWS, templateRows } from './product-rows';

const action = PhotoAction.SET_PRODUCT_PHOTO;
const TOP_UP_WARNING = "To use amount as a top-up 'credit' to the client's balance please create new payment";

/** Edits a product, or gives one to a client. */
@Component({
  selector: 'app-services-product',
  imports: [
    AvatarRandomComponent,
    EditorFrame,
    Field,
    IonIcon,
    NumberControlComponent,
    PersonHeader,
    ServicesPurchasingControlComponent,
    SettingRows,
    Slot,
  ],
  templateUrl: './product.page.html',
  styles: `
    app-avatar-random-component {
      display: block;
      margin: var(--space-4) auto 0;
    }
  `,
})
export class ServicesProductPage {
  private readonly fileService = inject(FileService);
  private readonly productService = inject(ProductService);
  private readonly toast = inject(ToastService);
  private readonly handOver = injectHandOver('/services-product');
  /** The photo picked for a new product, which can be uploaded only once that has an id. */
  private readonly fileUri = signal('');

  protected readonly STOCK_ROWS = STOCK_ROWS;
  protected readonly editor = new ServiceEditor('product', this.handOver, this.handOver.product, {
    formOf: productForm,
  });
  protected readonly marks = injectMarks(PRODUCT_RULES);
  protected readonly isOutOfStock = computed(
    () => isTrue(this.form.stock_turned_on) && (this.form.stock_quantities ?? 0) <= 0,
  );
  protected readonly rows = computed(() => (this.editor.client ? assignmentRows : templateRows)(this.editor));

  protected get form(): ProductForm {
    return this.editor.form;
  }

  private readonly onAvatarChange = (photo: string | null, isSaved: boolean) => {
    this.form.photo = photo;
    if (isSaved) this.editor.slice.markStale();
  };

  protected openPhotoAction(): void {
    const { photo, id } = this.form;
    void this.fileService.openAvatarActionSheet(photo, action, this.onAvatarChange, id, (uri) => this.fileUri.set(uri));
  }

  protected onIncreaseQty(): void {
    this.form.stock_quantities = (this.form.stock_quantities ?? 0) + 1;
  }

  protected onDecreaseQty(): void {
    const quantity = this.form.stock_quantities ?? 0;
    if (quantity > 0) this.form.stock_quantities = quantity - 1;
  }

  protected async onSave(): Promise<void> {
    const { editor } = this;
    if (this.marks.check(editor.draft.record) && (await editor.confirmTemplate()))
      await editor.save(
        (form) => this.productService.saveService(productBody(form)),
        this.fileUri() ? (id) => this.uploadPhoto(id) : undefined,
      );
  }

  private async uploadPhoto(clientId: string | undefined): Promise<void> {
    const upload = { fileUri: this.fileUri(), action, clientId, triggerAvatarChange: this.onAvatarChange };
    const { created } = EDITOR_TEXTS.product;
    const outcome = clientId ? await this.fileService.uploadImage(upload) : 'refused';
    if (outcome === 'done') this.toast.info(created);
    else if (outcome === 'lost') this.toast.danger(`${created}, but its photo may be missing: there was no answer`);
    else this.toast.danger(`${created}, but its photo could not be uploaded`);
  }

  protected async onSaveForClient(clientId: string): Promise<void> {
    const { editor } = this;
    if (!this.marks.check(editor.draft.record)) return;
    await editor.assign(
      (form) => this.productService.saveForClient(assignmentBody(form, clientId)),
      () => editor.form.isMakePayment && editor.openPaymentForm(TOP_UP_WARNING),
    );
  }
}

export const ServicesProductPageModule: Routes = [{ path: '', component: ServicesProductPage }];
