import { Directive, ElementRef, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { BasePage } from '../base/base-page';
import { Mutation } from '../mutation';
import { FormErrors } from './form-errors';

export type FieldCheck = [field: string, isWrong: boolean, message: string];

/** Base class of pages with a form. Shows errors below the fields. */
@Directive({
  hostDirectives: [FormErrors],
  host: { '(submit)': '$event.preventDefault()', '(keydown.enter)': 'focusNextField($event)' },
})
export abstract class FormPage extends BasePage {
  readonly errors = inject(FormErrors);
  readonly sending = new Mutation();
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * If the enter key is labelled "next", focuses the next field, or closes the keyboard after the last one. Otherwise the
   * browser submits the form.
   */
  focusNextField(event: Event): void {
    const field = event.target as HTMLInputElement;
    // With this code, the key has only confirmed a word that a Japanese keyboard has converted. Don't check `isComposing` instead:
    // on Android it is true for all words.
    const isConfirmation = (event as KeyboardEvent).keyCode === 229;
    if (isConfirmation || field.enterKeyHint !== 'next' || !field.form) return;
    event.preventDefault();
    const fields = [...field.form.querySelectorAll<HTMLElement>('input, textarea')];
    const next = fields[fields.indexOf(field) + 1];
    if (next) next.focus();
    else field.blur();
  }

  /**
   * Replaces all errors by the first failed check of each field, and focuses the first wrong field. Returns whether all
   * values are valid.
   */
  protected validate(checks: FieldCheck[]): boolean {
    this.errors.clear();
    for (const [field, isWrong, message] of checks) {
      if (isWrong && !this.errors.has(field)) this.errors.set(field, message);
    }
    const first = [...this.host.querySelectorAll('[id]')].find(({ id }) => this.errors.has(id));
    if (first) this.focusTip(this.host, first.id);
    return !this.errors.size;
  }

  /** Replaces all errors by one that the server has found, and focuses its field. */
  protected showError(field: string, message: string): void {
    this.validate([[field, true, message]]);
  }

  /**
   * Sends a request, and calls `onSuccess` with the response. If the server may have made a change although the response was
   * lost, use `sending` instead, and check the outcome.
   */
  protected send<T>(request: Observable<T>, onSuccess: (response: T) => void): void {
    this.sending.run(request, {
      onSuccess,
      isSuccess: (response) => response != null,
      onUnknownOutcome: () => undefined,
    });
  }
}
