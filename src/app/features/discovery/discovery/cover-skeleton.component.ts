import { booleanAttribute, Component, Input } from '@angular/core';

@Component({
  selector: 'app-cover-skeleton',
  template: `
    @for (card of cards; track $index) {
      <div class="zv-cover" [class.video]="isVideo">
        <span class="zv-pic"></span>
        <div>
          <span class="zv-bone"></span>
          <span class="zv-bone part"></span>
        </div>
      </div>
    }
  `,
  styles: `
    div > div {
      min-height: 88px;
      padding: var(--zv-3);
    }
    .part {
      width: 50%;
    }
  `,
  host: { class: 'zv-covers', 'aria-busy': 'true' },
})
export class CoverSkeletonComponent {
  @Input() count = 2;
  @Input({ transform: booleanAttribute }) isVideo = false;

  get cards(): undefined[] {
    return Array(this.count);
  }
}
