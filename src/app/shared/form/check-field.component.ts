import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';

/**
 * A check box with its label: <zv-check [(checked)]="subscribe">{{ … }}</zv-check>. With `isSwitch`, a switch after the
 * label.
 */
@Component({
  selector: 'zv-check',
  template: `
    <label>
      <input
        #box
        type="checkbox"
        [attr.role]="isSwitch ? 'switch' : null"
        [checked]="checked"
        (change)="checkedChange.emit(box.checked)"
      />
      <span><ng-content /></span>
    </label>
  `,
  styleUrl: './check-field.component.css',
})
export class CheckFieldComponent {
  @Input() checked = false;
  @Input({ transform: booleanAttribute }) isSwitch = false;
  @Output() readonly checkedChange = new EventEmitter<boolean>();
}
