import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { FieldComponent } from '../../shared/form/field.component';
import { FormErrors } from '../../shared/form/form-errors';

/** Two fields for a new password and its repetition, "newPwd" and "repNewPwd". `newPasswordChecks()` checks them. */
@Component({
  selector: 'zv-new-password',
  imports: [FieldComponent],
  template: `
    @for (text of texts; track $index) {
      <zv-field
        kind="password"
        autocomplete="new-password"
        maxlength="20"
        [name]="$first ? 'newPwd' : 'repNewPwd'"
        [icon]="hasVisibleLabels ? undefined : 'lock-closed-outline'"
        [label]="hasVisibleLabels ? text : undefined"
        [placeholder]="hasVisibleLabels ? undefined : text"
        [required]="hasVisibleLabels"
        [enterKey]="$last ? enterKeyHint : 'next'"
        [value]="$first ? password : repetition"
        (valueChange)="onInput($first ? passwordChange : repetitionChange, $event)"
      />
    }
  `,
  host: { class: 'zv-form' },
})
export class NewPasswordComponent {
  /** Labels of the two fields. */
  @Input({ required: true }) texts!: [string, string];
  /** Whether the labels are above the fields, not inside them. The fields are then also marked as required. */
  @Input() hasVisibleLabels = false;
  @Input() enterKeyHint = 'done';
  @Input() password = '';
  @Output() readonly passwordChange = new EventEmitter<string>();
  @Input() repetition = '';
  @Output() readonly repetitionChange = new EventEmitter<string>();

  private readonly errors = inject(FormErrors);

  /** Emits the text with `change`, and removes the error of the repetition, which can be corrected in either field. */
  onInput(change: EventEmitter<string>, text: string): void {
    this.errors.delete('repNewPwd');
    change.emit(text);
  }
}
