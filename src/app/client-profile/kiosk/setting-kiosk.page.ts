import { afterNextRender, Component, computed, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Platform } from '@ionic/angular/platform';
import { DialogService } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { KioskRecordType } from '#core/models/clients/kiosk-settings';
import { onAppResume } from '#core/native/app-resume';
import { openAppSettings } from '#core/native/app-settings';
import { canLeave, CanLeave } from '#core/page/can-leave';
import { NavParamsService } from '#core/page/nav-params.service';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { injectCheckIn } from './check-in';
import { KioskPromptComponent } from './kiosk-prompt.dialog';
import { QrScanner } from './qr-scanner';

/** Above Ionic's own handlers, which close dialogs and go back. */
const BACK_BUTTON_PRIORITY = 601;
const NO_SCANNER = 'Cannot to open scanner';
const NO_ACCESS = "Allow access to the camera in this device's settings";

/** Clients check themselves in with their QR codes. Only the trainer's password, or the end of the session, leads out. */
@Component({
  selector: 'app-setting-Kiosk',
  imports: [Face, Frame, IonButton, IonFabButton, IonIcon],
  templateUrl: './setting-kiosk.page.html',
  styleUrl: './setting-kiosk.page.scss',
})
export class SettingKioskPage implements CanLeave {
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);
  private readonly onCheckin = injectCheckIn();
  private readonly openMenu = injectMenu();
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly scanner = computed(() => new QrScanner(this.video().nativeElement));

  protected readonly frontCamera = signal(false);
  protected readonly light = signal(false);
  protected readonly isScanning = signal(true);
  protected readonly failure = signal('');
  /** The password prompt is open. */
  private readonly isAndroidBackActivated = signal(false);

  constructor() {
    const destroyRef = inject(DestroyRef);
    const backButton = inject(Platform).backButton.subscribeWithPriority(
      BACK_BUTTON_PRIORITY,
      () => void this.openKioskPrompt(),
    );
    destroyRef.onDestroy(() => backButton.unsubscribe());
    this.storage.setNativeStorage(StorageKeys.KIOSK_KEY, true);
    // Access may have been granted in the device's settings meanwhile.
    onAppResume(() => (this.failure() || this.scanner().isInterrupted) && this.openCamera(false));
    afterNextRender(() => {
      const scanner = this.scanner();
      destroyRef.onDestroy(() => scanner.close());
      void this.openCamera();
      void this.onScan(scanner);
    });
  }

  canLeave(): boolean {
    return !this.storage.getNativeStorage(StorageKeys.KIOSK_KEY);
  }

  /** Who comes back from the phone's settings without having granted access is not sent there again. */
  protected async openCamera(mayOpenSettings = true): Promise<void> {
    this.failure.set('');
    try {
      await this.scanner().open(this.frontCamera());
      if (this.light()) await this.scanner().setTorch(true);
    } catch (error) {
      const isDenied = error instanceof DOMException && error.name === 'NotAllowedError';
      this.failure.set(isDenied ? NO_ACCESS : NO_SCANNER);
      if (!isDenied) this.toast.danger(NO_SCANNER);
      else if (mayOpenSettings) void openAppSettings();
      this.frontCamera.set(false);
    }
  }

  private async onScan(scanner: QrScanner): Promise<void> {
    for (let code = await scanner.scan(); code; code = await scanner.scan()) {
      this.isScanning.set(false);
      // Nobody attends a kiosk: it goes on after any fault.
      await this.onCheckin(code).catch((error: unknown) => console.error(error));
      this.isScanning.set(true);
    }
  }

  protected toogleLight(): void {
    this.light.update((isLit) => !isLit);
    void this.scanner().setTorch(this.light());
  }

  protected toggleCamera(): void {
    this.frontCamera.update((isFront) => !isFront);
    void this.openCamera();
  }

  protected async openKioskMenu(): Promise<void> {
    const entries = [{ key: KioskRecordType.EXIST, label: 'Exit Kiosk mode', icon: 'log-out-outline' }];
    if (await this.openMenu('', entries)) await this.openKioskPrompt();
  }

  private async openKioskPrompt(): Promise<void> {
    if (this.isAndroidBackActivated()) return;
    this.isAndroidBackActivated.set(true);
    const answer = await this.dialogs.open(KioskPromptComponent, {}, { shape: 'popup', isLocked: true });
    this.isAndroidBackActivated.set(false);
    if (!answer?.isConfirm) return;
    this.storage.clearNativeStorage(StorageKeys.KIOSK_KEY);
    await this.navParams.backTo('/setting-menu');
  }
}

export const SettingKioskModule: Routes = [{ path: '', component: SettingKioskPage, canDeactivate: [canLeave] }];
