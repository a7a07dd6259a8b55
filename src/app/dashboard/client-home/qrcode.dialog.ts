/*
 * Shows a check-in code as a QR image in a dialog, with the client's picture and name below it.
 * The text to encode comes from whoever opens the dialog, and the user from the global state. The
 * image is drawn in the browser as an SVG data URL, so showing the code takes no request of its
 * own.
 */
import { Component, computed, inject, input } from '@angular/core';
import encodeQR from 'qr';
import { DialogRef } from '#core/feedback/dialog.service';
import { StateService } from '#core/state/state.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

/** The code that a client holds up to the kiosk. */
@Component({
  selector: 'app-qrcode-generator',
  imports: [AvatarRandomComponent, Card, Frame],
  template: `
    <app-frame title="Onsite Check-in QR Code">
      <app-card isPadded>
        <div>
          <img [src]="image()" alt="Your check-in code" width="350" />
          <p class="text-soft">Scan the QR code above to complete your onsite check-in</p>
          <app-avatar-random-component [src]="user.photo" [first]="user.first" [last]="user.last" [size]="72" />
        </div>
      </app-card>
    </app-frame>
  `,
  styles: `
    div {
      display: grid;
      justify-items: center;
      text-align: center;
    }

    /* A scanner needs a white background, also in the dark theme. */
    img {
      max-width: 100%;
      aspect-ratio: 1;
      background: #fff;
    }
  `,
})
export class QrcodeGeneratorComponent {
  readonly qrcodeString = input.required<string>();
  readonly dialog = inject(DialogRef);

  /**
   * Read once when the dialog is created, so a different user put into the state later does not
   * show here.
   */
  protected readonly user = inject(StateService).globalState.user;
  /**
   * The SVG has to be encoded because characters such as "#" would otherwise cut the data URL
   * short. The border of 4 modules is the quiet zone that scanners use to find the code's edges.
   */
  protected readonly image = computed(
    () =>
      `data:image/svg+xml,${encodeURIComponent(encodeQR(this.qrcodeString(), 'svg', { ecc: 'medium', border: 4 }))}`,
  );
}
