/*
 * Shows a switch and, once it is on, an upload button; flags of the business in `settings` decide
 * about both. `verified` and `file` are two-way models, so the parent can bind to both and read
 * the answers without an event of their own. The public computed flags tell it whether the
 * question is on the page and whether a proof is still outstanding.
 */
import { Component, computed, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isTrue } from '#core/format/checks';
import { VaccineSettings } from '#core/models/clients/vaccine-verification';
import { ALLOWED_FILES } from '#documents/data/documents';
import { SharedDocumentService } from '#documents/data/shared-document.service';
import { Switch } from '#core/ui/form/switch';

/** Asks a new client whether it is vaccinated, and for the proof, where the business wants to know. */
@Component({
  selector: 'app-vaccine-verified-control',
  imports: [IonButton, Switch],
  template: `
    @if (isAsked()) {
      <app-switch [(checked)]="verified"
        >Are you Covid-19 vaccinated?<i class="required" aria-hidden="true">&nbsp;*</i></app-switch
      >
    }
    @if (isProofAsked()) {
      <ion-button expand="block" fill="outline" (click)="onChooseFile()">Upload Certificate/Document</ion-button>
      <small>{{ allowedFiles }}</small>
      @if (file(); as chosen) {
        <p class="notify">{{ chosen.name }} is attached</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    small {
      color: var(--ink-soft);
    }
  `,
})
export class VaccineVerifiedControlComponent {
  readonly verified = model(false);
  readonly file = model<File>();
  /** Of the business to sign up with. */
  readonly settings = input<VaccineSettings>({});

  protected readonly allowedFiles = ALLOWED_FILES;
  private readonly sharedDocumentService = inject(SharedDocumentService);

  private readonly isOn = (name: keyof VaccineSettings) => isTrue(this.settings()[name]);
  readonly isAsked = computed(
    () => this.isOn('enable_vaccine_verification') && this.isOn('display_vaccination_on_sign_up'),
  );
  /**
   * Follows the switch and a flag of its own; `isAsked` plays no part in it.
   */
  protected readonly isProofAsked = computed(() => this.verified() && this.isOn('display_vaccination'));
  /**
   * Turning the switch off makes this false again, while a file chosen earlier stays in `file`.
   */
  readonly isProofMissing = computed(() => this.isProofAsked() && !this.file());

  protected async onChooseFile(): Promise<void> {
    const picked = await this.sharedDocumentService.upload();
    // An empty result keeps the earlier file, and a new pick replaces it.
    if (picked) this.file.set(picked.content);
  }
}
