import { Component, computed, input } from '@angular/core';
import { toEmbedVideoUrl } from '../data/video-address';
import { SafeUrlPipe } from './safe-url.pipe';

/** The player for an exercise's video link; nothing when the link names no video. */
@Component({
  selector: 'app-video-player',
  imports: [SafeUrlPipe],
  template: `
    <!-- A new frame for each address: a changed source would add an entry to the browser's history. -->
    @for (address of addresses(); track $index + address) {
      <iframe title="Exercise video" allowfullscreen [src]="address | safeUrl"></iframe>
    }
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 200px;
      border: 0;
    }
  `,
})
export class VideoPlayer {
  readonly link = input.required<string | null | undefined>();

  protected readonly addresses = computed(() => [toEmbedVideoUrl(this.link())].filter((address) => address !== null));
}
