import { Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';

/** Stars and a comment field for one part of the review. */
@Component({
  selector: 'app-grade',
  imports: [AppSharedModule],
  template: `
    @if (score !== undefined) {
      <div class="zv-grade" role="group" [attr.aria-label]="label | zvtranslate">
        @for (star of stars; track star) {
          <button
            type="button"
            class="zv-tap"
            [class.on]="star <= score"
            [attr.aria-label]="star"
            [attr.aria-pressed]="star === score"
            (click)="scoreChange.emit(star)"
          >
            <zv-icon [name]="star <= score ? 'star' : 'star-outline'" />
          </button>
        }
      </div>
    }
    @if (errorText) {
      <p class="zv-error" role="alert"><zv-icon class="s" name="alert-circle" />{{ errorText | zvtranslate }}</p>
    }
    <label class="zv-field grow">
      <zv-icon class="s" name="create-outline" />
      <textarea
        #box
        rows="1"
        maxlength="500"
        [attr.aria-label]="label | zvtranslate"
        [value]="comment ?? ''"
        (input)="commentChange.emit(box.value)"
      ></textarea>
    </label>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--zv-1);
    }
    .zv-field {
      margin-top: var(--zv-1);
    }
  `,
})
export class GradeComponent {
  /** Such as "Shipment". Only for screen readers: the page shows a heading. */
  @Input({ required: true }) label!: string;
  /** Number of stars, 0 until the customer has chosen. Undefined hides the stars. */
  @Input() score?: number;
  @Input() comment?: string | null;
  @Input() errorText?: string;
  @Output() readonly scoreChange = new EventEmitter<number>();
  @Output() readonly commentChange = new EventEmitter<string>();

  readonly stars = [1, 2, 3, 4, 5];
}
