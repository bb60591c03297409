import { Directive } from '@angular/core';

/** Error messages of a form, by the name of the field. The form sets them, and each field shows its own. */
@Directive()
export class FormErrors extends Map<string, string> {}
