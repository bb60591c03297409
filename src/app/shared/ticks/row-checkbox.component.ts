import { Component, Input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { RowSelection } from './row-selection';

/**
 * Check box that selects a row, invisible if the row can't be selected:
 *
 *     <button zvRowCheckbox [selection]="selection" [row]="supplier" [name]="supplier.name"></button>
 */
@Component({
  selector: 'button[zvRowCheckbox]',
  imports: [IconComponent],
  template: `<zv-icon [name]="selection.isSelected(row) ? 'checkmark-circle' : 'ellipse-outline'" />`,
  styles: `
    /* above the link that may cover the whole row */
    :host {
      z-index: 1;
    }
  `,
  host: {
    type: 'button',
    class: 'zv-tap tick',
    role: 'checkbox',
    '[attr.aria-label]': 'name',
    '[attr.aria-checked]': 'selection.isSelected(row)',
    '[style.visibility]': "selection.isSelectable(row) ? null : 'hidden'",
    '(click)': 'selection.toggle(row); $event.stopPropagation()',
  },
})
export class RowCheckboxComponent<T extends object> {
  @Input({ required: true }) selection!: RowSelection<T>;
  @Input({ required: true }) row!: T;
  /** Name of the row for screen readers. */
  @Input({ required: true }) name!: string;
}

/** Footer of a page in edit mode: a check box for all rows, and as content the buttons for the selected ones. */
@Component({
  selector: 'zv-selection-foot',
  imports: [IconComponent, ZvTranslatePipe],
  template: `
    <button
      type="button"
      class="all"
      role="checkbox"
      [attr.aria-checked]="selection.isAllSelected"
      (click)="selection.toggleAll()"
    >
      <zv-icon [name]="selection.isAllSelected ? 'checkmark-circle' : 'ellipse-outline'" />
      {{ label | zvtranslate }}
    </button>
    <span><ng-content /></span>
  `,
  host: { class: 'zv-foot', role: 'contentinfo' },
})
export class SelectionFootComponent<T extends object> {
  @Input({ required: true }) selection!: RowSelection<T>;
  @Input() label = 'All';
}
