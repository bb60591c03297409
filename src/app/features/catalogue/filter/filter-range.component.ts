import { Component, EventEmitter, Input, Output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AppSharedModule } from '../../../shared/app-shared';

type Typed = number | null | undefined;

/** Two fields for a smallest and a largest number. Text that is no number counts as an empty field. */
@Component({
  selector: 'app-filter-range',
  imports: [AppSharedModule, FormsModule],
  templateUrl: './filter-range.component.html',
  styleUrl: './filter-range.component.css',
})
export class FilterRangeComponent {
  @Input() min: Typed;
  @Input() max: Typed;
  /** Stands before the fields. */
  @Input() sign = '';
  /** Stands after each field. */
  @Input() unit = '';
  @Output() readonly minChange = new EventEmitter<Typed>();
  @Output() readonly maxChange = new EventEmitter<Typed>();
  /** The customer has left the field. */
  @Output() readonly minLeft = new EventEmitter<void>();
  @Output() readonly maxLeft = new EventEmitter<void>();
  @Output() readonly cleared = new EventEmitter<void>();
  @Output() readonly applied = new EventEmitter<void>();

  /** The keyboard's own button applies too: it goes away, and the field is left first. */
  apply(): void {
    (document.activeElement as HTMLElement | null)?.blur();
    this.applied.emit();
  }
}
