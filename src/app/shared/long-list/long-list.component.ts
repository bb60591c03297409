import { NgTemplateOutlet } from '@angular/common';
import { Component, ContentChild, DoCheck, ElementRef, inject, Input, OnDestroy, TemplateRef } from '@angular/core';

/** Rows that the browser skips together when they are far from the screen. */
const BLOCK = 20;
/** A slow phone draws so many in one go before a finger that scrolls would notice. */
const AT_ONCE = 4;
/** Milliseconds between two goes. */
const PAUSE = 32;

/**
 * Hundreds of plain rows that scroll smoothly. Its content is the template of a row, and in a table the head:
 *
 *     <div zvLongList #list [rows]="pager.rows"><ng-template let-row>…</ng-template></div>
 *     <zv-list-foot [pager]="pager" [isDrawing]="list.isDrawing" />
 */
@Component({
  selector: '[zvLongList]',
  imports: [NgTemplateOutlet],
  template: `
    <ng-content />
    @for (block of blocks; track $index) {
      @if (isTable) {
        <tbody>
          <ng-container [ngTemplateOutlet]="all" [ngTemplateOutletContext]="{ $implicit: block }" />
        </tbody>
      } @else {
        <div>
          <ng-container [ngTemplateOutlet]="all" [ngTemplateOutletContext]="{ $implicit: block }" />
        </div>
      }
    }
    <ng-template #all let-block>
      @for (row of block; track row) {
        <ng-container [ngTemplateOutlet]="row$" [ngTemplateOutletContext]="{ $implicit: row }" />
      }
    </ng-template>
  `,
  styles: `
    div {
      content-visibility: auto;
      contain-intrinsic-size: auto 2000px;
    }
  `,
})
export class LongListComponent<T> implements DoCheck, OnDestroy {
  /** A list that has changed is another array. */
  @Input({ required: true }) rows: readonly T[] = [];
  @ContentChild(TemplateRef) row$!: TemplateRef<{ $implicit: T }>;

  blocks: T[][] = [];
  readonly isTable = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.tagName === 'TABLE';

  private known: readonly T[] = [];
  private drawn = 0;
  private nextStep?: ReturnType<typeof setTimeout>;

  get isDrawing(): boolean {
    return this.drawn < this.rows.length;
  }

  ngDoCheck(): void {
    if (this.rows !== this.known) {
      // what is drawn already stays
      const isLonger = this.rows[0] === this.known[0] && this.rows.length >= this.known.length;
      this.known = this.rows;
      this.draw(isLonger ? Math.max(this.drawn, AT_ONCE) : AT_ONCE);
    }
    if (!this.isDrawing || this.nextStep) return;
    this.nextStep = setTimeout(() => {
      this.nextStep = undefined;
      this.draw(this.drawn + AT_ONCE);
    }, PAUSE);
  }

  ngOnDestroy(): void {
    clearTimeout(this.nextStep);
  }

  private draw(count: number): void {
    const rows = this.rows.slice(0, count);
    this.drawn = rows.length;
    this.blocks = [];
    while (rows.length) this.blocks.push(rows.splice(0, BLOCK));
  }
}
