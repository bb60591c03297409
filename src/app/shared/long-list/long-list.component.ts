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

/** Rows that the browser skips together when they are far from the screen. */
const BLOCK = 2;
/** Milliseconds between two goes. */
const PAUSE = 32;

/**
 * Hundreds of plain rows that scroll smoothly. Its content is the template of a row, and in a table the head:
 *
 *     <div zvLongList #list [rows]="pager.rows"><ng-template let-row>…</ng-template></div>
 *     <zv-list-foot [pager]="pager" [isDrawing]="list.isDrawing" />
 *
 * A table's rows are laid out without regard to one another: its page gives them columns of their own.
 */
@Component({
  selector: '[zvLongList]',
  imports: [LongListBlockComponent],
  template: `
    <ng-content />
    @for (block of blocks; track $index) {
      @if (isTable) {
        <tbody zvBlock [class.light]="light" [rows]="block" [row$]="row$"></tbody>
      } @else {
        <div zvBlock [class]="blockClass" [class.light]="light" [rows]="block" [row$]="row$"></div>
      }
    }
  `,
})
export class LongListComponent<T> implements OnChanges, OnDestroy {
  /** A list that has changed is another array. */
  @Input({ required: true }) rows: readonly T[] = [];
  /** A slow phone draws so many in one go before a finger that scrolls would notice. */
  @Input() atOnce = 4;
  /** Its rows are a few words each: the browser has more work with skipping them than with keeping them. */
  @Input() light = false;
  /** Lays out the rows of a block. */
  @Input() blockClass = '';
  @ContentChild(TemplateRef) row$!: TemplateRef<{ $implicit: T }>;

  blocks: T[][] = [];
  readonly isTable = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.tagName === 'TABLE';

  private drawn = 0;
  private nextStep?: ReturnType<typeof setTimeout>;
  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);

  get isDrawing(): boolean {
    return this.drawn < this.rows.length;
  }

  ngOnChanges(): void {
    // who looks at rows that came anew stays where she is
    this.draw(Math.max(this.drawn, this.atOnce));
  }

  ngOnDestroy(): void {
    clearTimeout(this.nextStep);
  }

  private draw(count: number): void {
    this.drawn = Math.min(count, this.rows.length);
    this.blocks = Array.from({ length: Math.ceil(this.drawn / BLOCK) }, (_, i) => {
      const rows = this.rows.slice(i * BLOCK, Math.min((i + 1) * BLOCK, this.drawn));
      const known = this.blocks[i];
      return rows.length === known?.length && rows.every((row, at) => row === known[at]) ? known : rows;
    });
    clearTimeout(this.nextStep);
    if (this.isDrawing) this.zone.runOutsideAngular(() => (this.nextStep = setTimeout(() => this.step(), PAUSE)));
  }

  private step(): void {
    this.draw(this.drawn + this.atOnce);
    if (this.isDrawing) this.changes.detectChanges();
    // the page hears of the end
    else this.zone.run(() => this.changes.markForCheck());
  }
}
