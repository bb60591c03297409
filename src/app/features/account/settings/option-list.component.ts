import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IconComponent } from '../../../shared/icon/icon.component';

/** A row to choose. Its name is shown as it stands. */
export interface Option<T> {
  value: T;
  name: string;
}

/** One of several, over the whole page: a tap chooses and leads on. */
@Component({
  selector: 'app-option-list',
  imports: [IconComponent],
  template: `
    @for (option of options; track option.value) {
      <button
        type="button"
        class="zv-go"
        role="radio"
        [class.on]="option.value === chosen"
        [attr.aria-checked]="option.value === chosen"
        (click)="choose.emit(option.value)"
      >
        <span>{{ option.name }}</span>
        <zv-icon class="s" [name]="option.value === chosen ? 'checkmark-circle' : 'ellipse-outline'" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .zv-go {
      min-height: var(--zv-button);
    }
  `,
  host: { role: 'radiogroup' },
})
export class OptionListComponent<T> {
  @Input({ required: true }) options: Option<T>[] = [];
  @Input() chosen?: T;
  @Output() readonly choose = new EventEmitter<T>();
}
