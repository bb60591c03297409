import {
  ChangeDetectorRef,
  Component,
  ContentChild,
  ElementRef,
  inject,
  Input,
  NgZone,
  OnChanges,
  OnDestroy,
  TemplateRef,
} from '@angular/core';
import { LongListBlockComponent } from './long-list-block.component';

/** Rows that are laid out and painted together. */
const ROWS_PER_BLOCK = 8;
/** Milliseconds between two goes. */
const RENDER_DELAY_MS = 32;

/**
 * Hundreds of plain rows that scroll smoothly. Its content is the template of a row, and in a table the head:
 *
 *     <div zvLongList #list [rows]="pager.rows"><ng-template let-row>…</ng-template></div>
 *     <zv-list-foot [pager]="pager" [isRendering]="list.isDrawing" />
 *
 * Its rows are best plain boxes: each that is clipped, placed above others or sticky adds to every frame that scrolls.
 * A table's rows are laid out without regard to one another: its page gives them columns of their own.
 */
@Component({
  selector: '[zvLongList]',
  imports: [LongListBlockComponent],
  template: `
    <ng-content />
    @for (block of blocks; track $index) {
      @if (isTable) {
        <tbody zvBlock [rows]="block" [rowTemplate]="rowTemplate"></tbody>
      } @else {
        <div zvBlock [class]="blockClass" [rows]="block" [rowTemplate]="rowTemplate"></div>
      }
    }
  `,
})
export class LongListComponent<T> implements OnChanges, OnDestroy {
  /** A list that has changed is another array. */
  @Input({ required: true }) rows: readonly T[] = [];
  /** A slow phone draws so many in one go before a finger that scrolls would notice. */
  @Input() rowsPerStep = 4;
  /** Lays out the rows of a block. */
  @Input() blockClass = '';
  @ContentChild(TemplateRef) rowTemplate!: TemplateRef<{ $implicit: T }>;

  blocks: T[][] = [];
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly isTable = this.element.tagName === 'TABLE';

  private drawn = 0;
  private nextStep?: ReturnType<typeof setTimeout>;
  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);

  get isRendering(): boolean {
    return this.drawn < this.rows.length;
  }

  ngOnChanges(): void {
    // who looks at rows that came anew stays where she is
    this.draw(Math.max(this.drawn, this.rowsPerStep));
  }

  ngOnDestroy(): void {
    clearTimeout(this.nextStep);
  }

  private draw(count: number): void {
    this.drawn = Math.min(count, this.rows.length);
    this.blocks = Array.from({ length: Math.ceil(this.drawn / ROWS_PER_BLOCK) }, (_, i) => {
      const rows = this.rows.slice(i * ROWS_PER_BLOCK, Math.min((i + 1) * ROWS_PER_BLOCK, this.drawn));
      const known = this.blocks[i];
      return rows.length === known?.length && rows.every((row, at) => row === known[at]) ? known : rows;
    });
    clearTimeout(this.nextStep);
    if (this.isRendering)
      this.zone.runOutsideAngular(() => (this.nextStep = setTimeout(() => this.step(), RENDER_DELAY_MS)));
  }

  private step(): void {
    // the whole screen is refreshed once, here: the framework would do it anyway, in the next frame
    this.zone.run(() => {
      this.draw(this.drawn + this.rowsPerStep);
      this.changes.markForCheck();
    });
    // laid out now, the rows take no time from a frame that scrolls either
    void this.element.offsetHeight;
  }
}
