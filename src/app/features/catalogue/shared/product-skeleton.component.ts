import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

@Component({
  selector: 'app-product-skeleton',
  template: `
    @for (card of [1, 2, 3, 4, 5, 6].slice(0, count); track card) {
      <div class="zv-card">
        <div class="zv-pic"></div>
        <div class="about">
          <span class="zv-bone"></span>
          <span class="zv-bone part"></span>
          <span class="zv-bone part"></span>
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--zv-2);
      padding: var(--zv-3);
    }
    .about {
      padding: var(--zv-2) var(--zv-3) var(--zv-4);
    }
    .part {
      width: 60%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-busy': 'true' },
})
export class ProductSkeletonComponent {
  /** Number of cards, 6 at most. */
  @Input() count = 6;
}
