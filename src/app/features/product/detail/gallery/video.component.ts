import { Component, Input } from '@angular/core';
import { PlayerComponent } from '../../../../shared/player/player.component';
import { videoEmbedUrl } from './player-url';

@Component({
  selector: 'app-video',
  imports: [PlayerComponent],
  template: `<zv-player [url]="embedUrl" />`,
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
  embedUrl?: string;

  @Input({ required: true }) set url(url: string | undefined) {
    this.embedUrl = videoEmbedUrl(url);
  }
}
