import { Directive } from '@angular/core';

/** Error messages of a form, by the name of the field. */
@Directive()
export class FormErrors extends Map<string, string> {}
