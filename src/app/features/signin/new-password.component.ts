import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { FieldComponent } from '../../shared/form/field.component';
import { Mistakes } from '../../shared/form/mistakes';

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
        [icon]="labelled ? undefined : 'lock-closed-outline'"
        [label]="labelled ? text : undefined"
        [placeholder]="labelled ? undefined : text"
        [required]="labelled"
        [enter]="$last ? enter : 'next'"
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
  @Input() labelled = false;
  @Input() enter = 'done';
  @Input() password = '';
  @Output() readonly passwordChange = new EventEmitter<string>();
  @Input() repetition = '';
  @Output() readonly repetitionChange = new EventEmitter<string>();

  private readonly mistakes = inject(Mistakes);

  type(change: EventEmitter<string>, text: string): void {
    // either of them may be the one that was mistyped
    this.mistakes.delete('repNewPwd');
    change.emit(text);
  }
}
