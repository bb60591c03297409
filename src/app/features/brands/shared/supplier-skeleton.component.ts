import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-supplier-skeleton',
  template: `
    @for (supplier of [1, 2]; track supplier) {
      <div class="zv-maker">
        <span class="zv-pic"></span>
        <div>
          <span class="zv-bone"></span>
          <span class="zv-bone"></span>
          <span class="zv-bone"></span>
        </div>
      </div>
      <div class="zv-pair-carousel">
        @for (card of [1, 2]; track card) {
          <div class="zv-card"><div class="zv-pic"></div></div>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .zv-bone {
      width: 70%;
    }
    .zv-card {
      height: 280px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-busy': 'true' },
})
export class SupplierSkeletonComponent {}
