import { Component, EventEmitter, Input, Output } from '@angular/core';

/** Numbered rules, one of which has a link in its text. With the class "stars", each begins with an asterisk. */
@Component({
  selector: 'app-rule-list',
  template: `
    <h2>{{ heading }}</h2>
    <ol>
      @for (point of points; track point) {
        @let parts = split(point);
        <li>
          <!-- prettier-ignore -->
          <span>{{ parts[0] }}@if (parts.length > 1) {<a class="zv-link" href="#" (click)="$event.preventDefault(); linkTapped.emit()">{{ parts[1] }}</a>{{ parts[2] }}}</span>
        </li>
      }
    </ol>
  `,
  styles: `
    :host {
      display: block;
    }
    h2 {
      font: var(--zv-title);
    }
    ol {
      margin: var(--zv-2) 0 0;
      padding: 0;
      list-style: none;
      counter-reset: rule;
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    li {
      display: flex;
      gap: 6px;
      margin-bottom: var(--zv-3);
      counter-increment: rule;
    }
    li::before {
      content: counter(rule) ')';
      font-weight: 600;
    }
    :host(.stars) li::before {
      content: '*';
    }
    span {
      flex: 1;
      min-width: 0;
      white-space: pre-line;
    }
  `,
  host: { class: 'zv-wrap' },
})
export class RuleListComponent {
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) points!: string[];
  @Output() readonly linkTapped = new EventEmitter<void>();

  /** Returns the texts before, in and after the link, which is in brackets. */
  split(point: string): string[] {
    return point.split(/[[\]]/);
  }
}
