import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { ApiResult, ResponseState } from '../core/response-state';
import { ToastHelper } from '../core/toast-helper';
import { TapGuard } from './latest';

/** The three ends of a change. None is silent. */
export interface Ends<T> {
  done: (answer: T) => void;
  /** Whether an answer says that the shop did it; else its state must be "success". An empty one says so only here. */
  isDone?: (answer: T) => boolean;
  /** The shop said no: tells the customer why. Else the customer hears of an error. */
  refused?: (answer: T) => void;
  /**
   * Nobody knows whether the shop did it, since the answer was lost: asks how things stand now, and shows that. The customer
   * has heard of the bad line already.
   */
  unclear: () => void;
  /** It surely was not done, and the customer has heard why: puts back what the screen showed in advance. */
  failed?: () => void;
}

const hasSucceeded = (answer: unknown) => (answer as ApiResult | null)?.state === ResponseState.Success;

/** After an unclear end: goes on as done when the shop says so. That the line is bad the customer has heard already. */
export function whenDone(question: Observable<boolean>, done: () => void): void {
  question.subscribe({ next: (isDone) => isDone && done(), error: (failure: HttpError) => (failure.shown = true) });
}

/** For endpoints whose answer may say nothing: the shop refused only when it said so. */
export const wasNotRefused = (answer: unknown) =>
  ((answer as { state?: number } | null)?.state ?? ResponseState.Success) === ResponseState.Success;

/**
 * A change of the customer's things in the shop, from the tap to the answer. A second tap meanwhile does nothing. It is
 * made where a class has its fields:
 *
 *     readonly saving = new Change();
 *     this.saving.run(this.rest.save(address), { done: () => this.close(), unclear: () => this.book.load() });
 */
export class Change extends TapGuard {
  private readonly toasts = inject(ToastHelper);

  run<T>(request: Observable<T>, { done, isDone = hasSucceeded, refused, unclear, failed }: Ends<T>): void {
    this.once(request).subscribe({
      next: (answer) => {
        if (isDone(answer)) return done(answer);
        if (answer != null && refused) return refused(answer);
        void this.toasts.show('System error!');
        if (answer == null) unclear();
      },
      error: ({ outcome }: HttpError) => (outcome === 'unclear' ? unclear() : failed?.()),
    });
  }
}
