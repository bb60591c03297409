import { Directive } from '@angular/core';

/** What is wrong in a form, in words, by the name of the field. The form finds it, and each field shows its own. */
@Directive()
export class FormErrors extends Map<string, string> {}
