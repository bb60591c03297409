import { Component, ElementRef, Input, OnChanges, OnInit, ViewChild } from '@angular/core';
import { FoldButtonComponent } from '../shared/fold-button.component';

/** A list that is hardly higher than its clipped form is shown whole. */
const FOLD_ABOVE_PX = 180;

/** The chips of a section, clipped when there are many. */
@Component({
  selector: 'app-filter-fold',
  imports: [FoldButtonComponent],
  template: `
    <div #list class="zv-chips" [class.clipped]="folded && showMoreAvailable !== false"><ng-content /></div>
    @if (showMoreAvailable) {
      <app-fold-button [(folded)]="folded" />
    }
  `,
  styles: `
    .clipped {
      max-height: 170px;
      overflow: hidden;
    }
  `,
})
export class FilterFoldComponent implements OnInit, OnChanges {
  @Input({ required: true }) startsFolded!: boolean;
  /** What the chips stand for: the list is measured anew when it changes. */
  @Input({ required: true }) content!: unknown;

  folded = true;
  /** Unknown until the list has been drawn. */
  showMoreAvailable?: boolean;

  @ViewChild('list') private readonly list?: ElementRef<HTMLElement>;

  ngOnInit(): void {
    this.folded = this.startsFolded;
  }

  ngOnChanges(): void {
    setTimeout(() => this.checkOverflow());
  }

  private checkOverflow(): void {
    if (this.list) this.showMoreAvailable = this.list.nativeElement.scrollHeight > FOLD_ABOVE_PX;
  }
}
