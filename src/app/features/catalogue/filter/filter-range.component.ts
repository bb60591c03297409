import { Component, EventEmitter, Input, Output } from '@angular/core';
import { parseNumber } from '../../../core/money/parse-number';
import { AppSharedModule } from '../../../shared/app-shared';

type OptionalNumber = number | null | undefined;

/** Fields for a minimum and a maximum. Text that is not a number counts as an empty field. */
@Component({
  selector: 'app-filter-range',
  imports: [AppSharedModule],
  templateUrl: './filter-range.component.html',
  styleUrl: './filter-range.component.css',
})
export class FilterRangeComponent {
  @Input() min: OptionalNumber;
  @Input() max: OptionalNumber;
  /** Text before the fields. */
  @Input() sign = '';
  /** Text after each field. */
  @Input() unit = '';
  @Output() readonly minChange = new EventEmitter<OptionalNumber>();
  @Output() readonly maxChange = new EventEmitter<OptionalNumber>();
  @Output() readonly minBlurred = new EventEmitter<void>();
  @Output() readonly maxBlurred = new EventEmitter<void>();
  /** Emits on a tap on "Reset". */
  @Output() readonly cleared = new EventEmitter<void>();
  /** Emits on a tap on "Apply", and when a field is submitted with the keyboard. */
  @Output() readonly applied = new EventEmitter<void>();

  readonly parseNumber = parseNumber;

  /** Returns the value as text, or the typed text if it means the same number, so that typing is not disturbed. */
  fieldText(typed: string, value: OptionalNumber): string {
    return parseNumber(typed) === (value ?? undefined) ? typed : String(value ?? '');
  }

  /**
   * Closes the keyboard, which makes the page correct the typed range, and then emits `applied`. Returns false to keep the
   * browser from submitting the form.
   */
  apply(): false {
    (document.activeElement as HTMLElement | null)?.blur();
    this.applied.emit();
    return false;
  }
}
