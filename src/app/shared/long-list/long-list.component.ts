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

/** Number of rows that are laid out and painted together. */
const ROWS_PER_BLOCK = 8;
const RENDER_DELAY_MS = 32;

/**
 * Renders hundreds of simple rows in steps, so that scrolling stays smooth. Expects the template of a row as content, and for
 * a table also its `<thead>`:
 *
 *     <div zvLongList #list [rows]="pager.rows"><ng-template let-row>…</ng-template></div>
 *     <zv-list-foot [pager]="pager" [isRendering]="list.isRendering" />
 *
 * Rows with `overflow: hidden`, `z-index` or `position: sticky` slow down scrolling. In a table, each block is laid out on
 * its own, so the page has to set the width of the columns.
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
  /** Changes are only noticed if the array is replaced. */
  @Input({ required: true }) rows: readonly T[] = [];
  /** A slow phone can render 4 rows at a time without a noticeable delay. */
  @Input() rowsPerStep = 4;
  @Input() blockClass = '';
  @ContentChild(TemplateRef) rowTemplate!: TemplateRef<{ $implicit: T }>;

  blocks: T[][] = [];
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly isTable = this.element.tagName === 'TABLE';

  private renderedCount = 0;
  private nextStep?: ReturnType<typeof setTimeout>;
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);

  get isRendering(): boolean {
    return this.renderedCount < this.rows.length;
  }

  ngOnChanges(): void {
    // after a reload, renders as many rows as before, so that the scroll position stays
    this.render(Math.max(this.renderedCount, this.rowsPerStep));
  }

  ngOnDestroy(): void {
    clearTimeout(this.nextStep);
  }

  /** Renders the first `count` rows, and schedules the next `rowsPerStep`, if any. Keeps blocks whose rows are unchanged. */
  private render(count: number): void {
    this.renderedCount = Math.min(count, this.rows.length);
    this.blocks = Array.from({ length: Math.ceil(this.renderedCount / ROWS_PER_BLOCK) }, (_, i) => {
      const rows = this.rows.slice(i * ROWS_PER_BLOCK, Math.min((i + 1) * ROWS_PER_BLOCK, this.renderedCount));
      const oldBlock = this.blocks[i];
      return rows.length === oldBlock?.length && rows.every((row, j) => row === oldBlock[j]) ? oldBlock : rows;
    });
    clearTimeout(this.nextStep);
    if (this.isRendering)
      this.zone.runOutsideAngular(() => (this.nextStep = setTimeout(() => this.renderNextRows(), RENDER_DELAY_MS)));
  }

  private renderNextRows(): void {
    // runs the change detection now, not in the next frame
    this.zone.run(() => {
      this.render(this.renderedCount + this.rowsPerStep);
      this.changeDetector.markForCheck();
    });
    // forces the layout now, so that it doesn't delay the next frame while scrolling
    void this.element.offsetHeight;
  }
}
