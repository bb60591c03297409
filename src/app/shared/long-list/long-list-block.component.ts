import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Input, OnChanges, TemplateRef } from '@angular/core';
import { restWhileSkipped } from './rest-while-skipped';

/** Some rows of a long list, which the browser skips together while they are far from the screen. */
@Component({
  selector: '[zvBlock]',
  imports: [NgTemplateOutlet],
  template: `
    @for (row of rows; track $index) {
      <ng-container [ngTemplateOutlet]="row$" [ngTemplateOutletContext]="{ $implicit: row }" />
    }
  `,
  styles: `
    :host(:not(.light)) {
      content-visibility: auto;
      contain-intrinsic-size: auto 200px;
    }
    :host(tbody) {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LongListBlockComponent<T> implements OnChanges {
  @Input({ required: true }) rows!: readonly T[];
  @Input({ required: true }) row$!: TemplateRef<{ $implicit: T }>;

  private readonly wake = restWhileSkipped();

  ngOnChanges(): void {
    this.wake();
  }
}
