import { Component, inject, Input } from '@angular/core';
import { PlayerComponent } from '../../../../shared/player/player.component';
import { ProductPageState } from '../product-page-state';
import { videoEmbedUrl } from './player-url';

/** The product's video. It stops when another page opens: its sound would go on there. */
@Component({
  selector: 'app-video',
  imports: [PlayerComponent],
  template: `
    @if (!state.isPageHidden) {
      <zv-player [url]="embedUrl" />
    }
  `,
  styles: `
    :host {
      display: block;
      background: var(--zv-ink);
    }
    zv-player {
      height: 100%;
    }
  `,
})
export class VideoComponent {
  readonly state = inject(ProductPageState);
  embedUrl?: string;

  @Input({ required: true }) set url(url: string | undefined) {
    this.embedUrl = videoEmbedUrl(url);
  }
}
