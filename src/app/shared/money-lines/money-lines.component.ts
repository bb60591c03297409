import { Component, Input } from '@angular/core';
import { AppSharedModule } from '../app-shared';
import { MoneyLine } from './money-line';

/** A price summary. */
@Component({
  selector: 'app-money-lines',
  imports: [AppSharedModule],
  template: `
    <dl class="zv-sum">
      @for (line of lines; track line.label) {
        <div
          [class.less]="line.kind === 'less'"
          [class.line]="line.kind === 'total' || line.kind === 'sum'"
          [class.main]="line.kind === 'total'"
          [class.due]="line.kind === 'due'"
        >
          <dt [innerHTML]="line.label | keepHtml"></dt>
          <dd>
            {{ line.amount }}
            @if (line.onHelpClick) {
              <button type="button" class="zv-link zv-reach" (click)="line.onHelpClick()">[?]</button>
            }
            @if (line.note) {
              <small>{{ line.note }}</small>
            }
          </dd>
        </div>
      }
    </dl>
  `,
  styles: `
    small {
      display: block;
      font: inherit;
      color: var(--zv-ink-2);
    }
  `,
})
export class MoneyLinesComponent {
  @Input({ required: true }) lines!: MoneyLine[];
}
