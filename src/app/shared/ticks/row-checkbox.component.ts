import { Component, Input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';
import { RowSelection } from './row-selection';

/** The box before a row that can be chosen, or its place: <button zvRowCheckbox [selection]="ticks" [row]="supplier" [name]="…"></button>. */
@Component({
  selector: 'button[zvRowCheckbox]',
  imports: [IconComponent],
  template: `<zv-icon [name]="selection.isSelected(row) ? 'checkmark-circle' : 'ellipse-outline'" />`,
  styles: `
    /* a row may be one link over its full width */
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
  /** What the row is about. */
  @Input({ required: true }) name!: string;
}

/** The foot of a page in edit mode: a box for all rows, and the buttons that act on the ticked ones. */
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
