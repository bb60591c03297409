import { Component, EventEmitter, Input, Output } from '@angular/core';

/** A check box and its words: <zv-check [(checked)]="subscribe">{{ … }}</zv-check>. */
@Component({
  selector: 'zv-check',
  template: `
    <label>
      <input #box type="checkbox" [checked]="checked" (change)="checkedChange.emit(box.checked)" />
      <span><ng-content /></span>
    </label>
  `,
  styleUrl: './check-field.component.css',
})
export class CheckFieldComponent {
  @Input() checked = false;
  @Output() readonly checkedChange = new EventEmitter<boolean>();
}
