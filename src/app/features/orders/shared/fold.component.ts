import { Component, Input } from '@angular/core';
import { IconComponent } from '../../../shared/icon/icon.component';

/** A section that opens by a tap on its heading. Shows a summary while it is closed. */
@Component({
  selector: 'app-fold',
  imports: [IconComponent],
  template: `
    <button type="button" class="zv-top" [attr.aria-expanded]="open" (click)="open = !open">
      <h2>{{ head }}</h2>
      @if (!open) {
        <span class="gist">{{ summary }}</span>
      }
      <zv-icon class="s" [name]="open ? 'chevron-up' : 'chevron-down'" />
    </button>
    @if (open) {
      <div class="inside"><ng-content /></div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 0 var(--zv-4);
      background: var(--zv-card);
    }
    :host + :host {
      border-top: 1px solid var(--zv-line);
    }
    .zv-top {
      min-height: 52px;
    }
    /* the heading wraps before the summary does */
    .zv-top h2 {
      flex: 1 1 0;
      font: var(--zv-strong);
    }
    .zv-top .gist {
      flex: 0 1 auto;
    }
    .inside {
      padding-bottom: var(--zv-4);
    }
  `,
})
export class FoldComponent {
  /** Translated heading. */
  @Input({ required: true }) head!: string;
  @Input() summary = '';
  open = false;
}
