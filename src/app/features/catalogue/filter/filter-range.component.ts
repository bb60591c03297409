import { Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { typedNumber } from './filter-ranges';

type Typed = number | null | undefined;

/** Two fields for a smallest and a largest number. Text that is no number counts as an empty field. */
@Component({
  selector: 'app-filter-range',
  imports: [AppSharedModule],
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

  readonly typedNumber = typedNumber;

  /** What the customer has typed stays as it is while it says the same. */
  shown(typed: string, value: Typed): string {
    return typedNumber(typed) === (value ?? undefined) ? typed : String(value ?? '');
  }

  /** The keyboard's own button applies too: it goes away, and the field is left first. */
  apply(): false {
    (document.activeElement as HTMLElement | null)?.blur();
    this.applied.emit();
    // the form stays on this page
    return false;
  }
}
