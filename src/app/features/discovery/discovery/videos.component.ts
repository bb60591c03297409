import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  EventEmitter,
  inject,
  Input,
  OnChanges,
  OnDestroy,
  Output,
} from '@angular/core';
import { InspirationVideo } from '../../../core/records/discovery';
import { CoverComponent } from '../pieces/cover.component';

/** The browser skips so many together when they are far from the screen. */
const BLOCK = 10;

/** A slow phone draws so many in one go before a finger that scrolls would notice. */
const AT_ONCE = 4;

/** Milliseconds that are the finger's between two steps of drawing. */
const FRAME = 16;

/** Video cards in two columns. A page that has come is drawn some cards at a time. */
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
      padding-top: 0;
      content-visibility: auto;
      contain-intrinsic-size: auto 950px;
    }
    app-cover {
      contain: content;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VideosComponent implements OnChanges, OnDestroy {
  @Input({ required: true }) videos: InspirationVideo[] = [];
  @Output() readonly opened = new EventEmitter<InspirationVideo>();

  blocks: InspirationVideo[][] = [];

  private drawn = 0;
  private nextStep?: ReturnType<typeof setTimeout>;
  private readonly changes = inject(ChangeDetectorRef);

  ngOnChanges(): void {
    this.draw(Math.max(this.drawn, AT_ONCE));
  }

  ngOnDestroy(): void {
    clearTimeout(this.nextStep);
  }

  private draw(count: number): void {
    const shown = this.videos.slice(0, count);
    this.drawn = shown.length;
    this.blocks = Array.from({ length: Math.ceil(shown.length / BLOCK) }, (_, i) =>
      shown.slice(i * BLOCK, (i + 1) * BLOCK),
    );
    clearTimeout(this.nextStep);
    if (this.drawn === this.videos.length) return;
    this.nextStep = setTimeout(() => {
      this.draw(this.drawn + AT_ONCE);
      this.changes.markForCheck();
    }, FRAME);
  }
}
