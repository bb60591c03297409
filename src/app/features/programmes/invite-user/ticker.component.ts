import { ChangeDetectorRef, Component, ElementRef, inject, Input, NgZone, OnDestroy, OnInit } from '@angular/core';
import { translate } from '../../../core/i18n/translate';
import { OthersReward } from '../../../core/records/invite';

/** Number of visible rows. The list only moves if it has more. */
const VISIBLE_ROWS = 6;
const ROW_HEIGHT_PX = 37;
const ROW_INTERVAL_MS = 2000;
const SLIDE_MS = 400;

/** Endless ticker with the rewards of other customers. Doesn't move if the phone is set to reduced motion. */
@Component({
  selector: 'app-ticker',
  template: `
    <ul>
      @for (row of rows; track row) {
        <li>
          {{ textAroundPoints(row)[0] }}<b>{{ row.integral }}</b
          >{{ textAroundPoints(row)[1] }}
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
      max-height: ${ROW_HEIGHT_PX * VISIBLE_ROWS}px;
      overflow: hidden;
    }
    li {
      height: ${ROW_HEIGHT_PX}px;
      overflow: hidden;
      border-bottom: 1px solid var(--zv-line);
      font: var(--zv-small);
      line-height: ${ROW_HEIGHT_PX - 1}px;
      white-space: nowrap;
      text-overflow: ellipsis;
      color: var(--zv-ink-2);
    }
    b {
      font-weight: 600;
      color: var(--zv-price);
    }
  `,
})
export class TickerComponent implements OnInit, OnDestroy {
  /** `integral` is the number of points. */
  @Input({ required: true }) rows: OthersReward[] = [];

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private timer?: ReturnType<typeof setInterval>;

  ngOnInit(): void {
    if (this.rows.length <= VISIBLE_ROWS || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    this.zone.runOutsideAngular(() => (this.timer = setInterval(() => void this.showNextRow(), ROW_INTERVAL_MS)));
  }

  ngOnDestroy(): void {
    clearInterval(this.timer);
  }

  /** Returns the text with the user's name, split into the parts before and after the points. */
  textAroundPoints({ userName }: OthersReward): string[] {
    return (
      translate('User {0}, has earned {1} points.')
        .split('{1}')
        // a function, so that `$&` in the name has no effect
        .map((part) => part.replace('{0}', () => userName!))
    );
  }

  /** Moves the list up by one row, then appends the first row at the end. */
  private async showNextRow(): Promise<void> {
    const list = this.host.firstElementChild!;
    const up = `translateY(-${ROW_HEIGHT_PX}px)`;
    await list.animate({ transform: ['none', up] }, { duration: SLIDE_MS, easing: 'ease' }).finished;
    if (!this.host.isConnected) return;
    const [first, ...others] = this.rows;
    this.rows = [...others, first];
    this.changeDetector.detectChanges();
  }
}
