import { Directive, ElementRef, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { BasePage } from '../base/base-page';
import { Mutation } from '../mutation';
import { FormErrors } from './form-errors';

/** The name of a field, whether what stands in it is wrong, and what to say then. */
export type FieldCheck = [field: string, wrong: boolean, message: string];

/** A page with fields to fill in. What is wrong stands in words under each field, and the first one comes into view. */
@Directive({
  hostDirectives: [FormErrors],
  // the browser must not send a form by itself
  host: { '(submit)': '$event.preventDefault()', '(keydown.enter)': 'focusNextField($event)' },
})
export abstract class FormPage extends BasePage {
  readonly errors = inject(FormErrors);
  readonly sending = new Mutation();
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Where the keyboard's key says "next", it goes to the next field; elsewhere it sends the form. */
  focusNextField(press: Event): void {
    const field = press.target as HTMLInputElement;
    if (field.enterKeyHint !== 'next' || !field.form) return;
    press.preventDefault();
    const fields = [...field.form.querySelectorAll('input')];
    const next = fields[fields.indexOf(field) + 1];
    if (next) next.focus();
    else field.blur();
  }

  /** Of each field the first check that fails counts. */
  protected validate(checks: FieldCheck[]): boolean {
    this.errors.clear();
    for (const [field, wrong, message] of checks) {
      if (wrong && !this.errors.has(field)) this.errors.set(field, message);
    }
    const first = [...this.host.querySelectorAll('[id]')].find(({ id }) => this.errors.has(id));
    if (first) this.focusTip(this.host, first.id);
    return !this.errors.size;
  }

  /** What only the shop can know. */
  protected showError(field: string, message: string): void {
    this.validate([[field, true, message]]);
  }

  /**
   * Until the answer has come, nothing else is sent. Of a failed request the customer has heard already. What the shop may
   * have done although its answer was lost goes through `sending` itself.
   */
  protected send<T>(request: Observable<T>, answered: (response: T) => void): void {
    this.sending.run(request, {
      onSuccess: answered,
      isSuccess: (response) => response != null,
      onUnknownOutcome: () => undefined,
    });
  }
}
