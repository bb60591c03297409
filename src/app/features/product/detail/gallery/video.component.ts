import { Component, inject, Input } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { playerAddress } from './video-address';

/** Plays a product's video in a page of its own, which can't reach the app. */
@Component({
  selector: 'app-video',
  template: `
    @if (player) {
      <iframe
        title="Video"
        sandbox="allow-scripts allow-same-origin allow-presentation"
        allow="accelerometer; autoplay; encrypted-media; gyroscope; picture-in-picture"
        [src]="player"
      ></iframe>
    }
  `,
  styles: `
    :host {
      display: block;
      background: var(--zv-ink);
    }
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
    }
  `,
})
export class VideoComponent {
  player?: SafeResourceUrl;

  private readonly sanitizer = inject(DomSanitizer);

  @Input({ required: true }) set address(address: string | undefined) {
    const player = playerAddress(address);
    this.player = player && this.sanitizer.bypassSecurityTrustResourceUrl(player);
  }
}
