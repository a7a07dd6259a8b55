import { Component, computed, input } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { IonButton } from '@ionic/angular/ion-button';
import { openOutside } from '#core/native/open-outside';
import { toEmbedVideoUrl, toWatchUrl } from '../data/video-address';
import { SafeUrlPipe } from './safe-url.pipe';

/** The player for an exercise's video link; nothing when the link names no video. */
@Component({
  selector: 'app-video-player',
  imports: [IonButton, SafeUrlPipe],
  template: `
    <!-- A new frame for each address: a changed source would add an entry to the browser's history. -->
    @for (address of addresses(); track $index + address) {
      @if (isRefused(address)) {
        <ion-button class="watch" expand="block" fill="outline" (click)="watch()">Watch the video</ion-button>
      } @else {
        <iframe title="Exercise video" allowfullscreen [src]="address | safeUrl"></iframe>
      }
    }
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 200px;
      border: 0;
    }

    .watch {
      margin: var(--space-3) var(--gutter);
    }
  `,
})
export class VideoPlayer {
  readonly link = input.required<string | null | undefined>();

  protected readonly addresses = computed(() => [toEmbedVideoUrl(this.link())].filter((address) => address !== null));

  /** YouTube's player refuses to play without the address of the web page around it, which the iOS app lacks. */
  protected isRefused(address: string): boolean {
    return Capacitor.getPlatform() === 'ios' && /^https:\/\/www\.youtube(-nocookie)?\.com\//.test(address);
  }

  protected watch(): void {
    void openOutside(toWatchUrl('', this.link()));
  }
}
