import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IconComponent } from '../../../shared/icon/icon.component';

/** An option. Its name is shown untranslated. */
export interface Option<T> {
  value: T;
  name: string;
}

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
        (click)="chosenChange.emit(option.value)"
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
  @Output() readonly chosenChange = new EventEmitter<T>();
}
