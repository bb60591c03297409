import { Component, ElementRef, Input, OnChanges, OnInit, ViewChild } from '@angular/core';
import { FoldButtonComponent } from '../shared/fold-button.component';

/** Only lists above this height are folded. They get a little lower, so that "Show More" always reveals something. */
const FOLD_ABOVE_PX = 180;

/** The chips of a section, folded if there are many. */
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
  /** When this value changes, the height is measured again. */
  @Input({ required: true }) content!: unknown;

  folded = true;
  /** Whether the list is high enough to be folded. Undefined until it is measured. */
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
