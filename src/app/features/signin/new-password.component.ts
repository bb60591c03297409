import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { FieldComponent } from '../../shared/form/field.component';
import { FormErrors } from '../../shared/form/form-errors';

/** A new password and its repetition: the fields "newPwd" and "repNewPwd", for `newPasswordChecks`. */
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
        (valueChange)="type($first ? passwordChange : repetitionChange, $event)"
      />
    }
  `,
  host: { class: 'zv-form' },
})
export class NewPasswordComponent {
  /** What the two fields are called. */
  @Input({ required: true }) texts!: [string, string];
  /** The names stand above the fields, not in them. */
  @Input() hasVisibleLabels = false;
  @Input() enterKeyHint = 'done';
  @Input() password = '';
  @Output() readonly passwordChange = new EventEmitter<string>();
  @Input() repetition = '';
  @Output() readonly repetitionChange = new EventEmitter<string>();

  private readonly mistakes = inject(FormErrors);

  type(change: EventEmitter<string>, text: string): void {
    // either of them may be the one that was mistyped
    this.mistakes.delete('repNewPwd');
    change.emit(text);
  }
}
