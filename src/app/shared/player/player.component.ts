import { Component, inject, Input } from '@angular/core';
import { DomSanitizer, SafeResourceUrl } from '@angular/platform-browser';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { trustedVideoUrl } from './trusted-video-url';

/** Plays a video in a sandboxed `iframe`. Shows nothing if its URL is not trusted. */
@Component({
  selector: 'zv-player',
  imports: [ZvTranslatePipe],
  template: `
    @if (trustedUrl) {
      <iframe
        [title]="'Video' | zvtranslate"
        sandbox="allow-scripts allow-same-origin allow-presentation"
        allow="accelerometer; autoplay; encrypted-media; gyroscope; picture-in-picture"
        allowfullscreen
        [src]="trustedUrl"
      ></iframe>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
    }
  `,
})
export class PlayerComponent {
  trustedUrl?: SafeResourceUrl;

  private readonly sanitizer = inject(DomSanitizer);

  @Input({ required: true }) set url(videoUrl: string | undefined) {
    const trustedUrl = videoUrl && trustedVideoUrl(videoUrl);
    this.trustedUrl = trustedUrl ? this.sanitizer.bypassSecurityTrustResourceUrl(trustedUrl) : undefined;
  }
}
