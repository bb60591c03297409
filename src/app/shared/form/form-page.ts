import { Directive, ElementRef, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { BasePage } from '../base/base-page';
import { TapGuard } from '../latest';

/** The id of a field, whether what stands in it is wrong, and what to say then. */
export type Check = [field: string, wrong: boolean, message: string];

/** A page with fields to fill in. It names one mistake at a time: in a toast, and in words under the field. */
@Directive({ host: { '(input)': 'mistake = undefined', '(keydown.enter)': 'goOn($event)' } })
export abstract class FormPage extends BasePage {
  mistake?: { field: string; message: string };
  readonly sending = new TapGuard();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  mistakeIn(field: string): string | undefined {
    return this.mistake?.field === field ? this.mistake.message : undefined;
  }

  /** Where the keyboard's key says "next", it goes to the next field; elsewhere it sends the form. */
  goOn(press: Event): void {
    const field = press.target as HTMLInputElement;
    if (field.enterKeyHint !== 'next' || !field.form) return;
    press.preventDefault();
    const fields = [...field.form.querySelectorAll('input')];
    fields[fields.indexOf(field) + 1]?.focus();
  }

  /** Stops at the first field that is wrong. */
  protected passes(checks: Check[]): boolean {
    const failed = checks.find(([, wrong]) => wrong);
    if (failed) this.complain(failed[0], failed[2]);
    return !failed;
  }

  protected complain(field: string, message: string): void {
    this.mistake = { field, message };
    this.focusTip(this.host, field, message);
  }

  /** Until the answer has come, nothing else is sent. Of a failed request the customer has heard already. */
  protected send<T>(request: Observable<T>, answered: (answer: T) => void): void {
    this.sending.once(request).subscribe({ next: answered, error: () => undefined });
  }
}
