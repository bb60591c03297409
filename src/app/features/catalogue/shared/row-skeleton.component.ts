import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-row-skeleton',
  template: `
    @for (row of [1, 2, 3, 4, 5, 6]; track row) {
      <div class="row">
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
      display: block;
      background: var(--zv-card);
    }
    .row {
      display: flex;
      align-items: center;
      gap: var(--zv-3);
      padding: var(--zv-3) var(--zv-4);
    }
    .zv-pic {
      width: var(--zv-row-pic);
      border-radius: var(--zv-2);
    }
    .about {
      flex: 1;
    }
    .part {
      width: 60%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-busy': 'true' },
})
export class RowSkeletonComponent {}
