import { Component, EventEmitter, Input, OnChanges, Output } from '@angular/core';
import { InspirationVideo } from '../../../core/records/discovery';
import { CoverComponent } from '../pieces/cover.component';
import { PAGE } from './video-pager';

/** Video cards in two columns. The browser skips those of a page that is far from the screen. */
@Component({
  selector: 'app-videos',
  imports: [CoverComponent],
  template: `
    @for (block of blocks; track $index) {
      <div class="zv-covers">
        @for (video of block; track $index) {
          <app-cover [video]="video" (opened)="opened.emit(video)" />
        }
      </div>
    }
  `,
  styles: `
    .zv-covers {
      content-visibility: auto;
      contain-intrinsic-size: auto 2900px;
    }
  `,
})
export class VideosComponent implements OnChanges {
  @Input({ required: true }) videos: InspirationVideo[] = [];
  @Output() readonly opened = new EventEmitter<InspirationVideo>();

  blocks: InspirationVideo[][] = [];

  ngOnChanges(): void {
    const { videos } = this;
    this.blocks = Array.from({ length: Math.ceil(videos.length / PAGE) }, (_, i) =>
      videos.slice(i * PAGE, (i + 1) * PAGE),
    );
  }
}
