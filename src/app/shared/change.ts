import { inject } from '@angular/core';
import {
  catchError,
  concat,
  defer,
  ignoreElements,
  last,
  Observable,
  ObservableInput,
  of,
  switchMap,
  takeWhile,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { emptyAnswer, HttpError } from '../core/http/http-error';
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
   * Nobody knows whether the shop did it, since the answer was lost or empty: asks how things stand now, mostly by
   * `whenDone`, and shows that. Answers whether the customer knows the end by now; if not, she hears that nobody does.
   */
  unclear: () => ObservableInput<boolean> | void;
  /** It surely was not done, and the customer has heard why: puts back what the screen showed in advance. */
  failed?: () => void;
}

/** Said of a change of which nobody knows whether the shop did it. */
export const NOT_KNOWN = "We don't know yet whether this has worked. Please look before you try again.";

/** The shop may still be at it when the phone asks for the first time: milliseconds until it asks once more. */
const PATIENCE = 1000;

const hasSucceeded = (answer: unknown) => (answer as ApiResult | null)?.state === ResponseState.Success;

/**
 * For the unclear end of a change. The question compares what was asked for with what the shop has now: a sign that is also
 * there when nothing was done is none. When they agree, it goes on as done.
 */
export function whenDone(question: Observable<boolean>, done: () => void): Observable<boolean> {
  const quiet = question.pipe(
    catchError((failure: HttpError) => {
      failure.shown = true;
      return of(false);
    }),
  );
  return concat(quiet, timer(PATIENCE).pipe(switchMap(() => quiet))).pipe(
    takeWhile((isDone) => !isDone, true),
    tap((isDone) => isDone && done()),
  );
}

/** For endpoints whose answer may say nothing: the shop refused only when it said so. */
export const wasNotRefused = (answer: unknown) =>
  ((answer as { state?: number } | null)?.state ?? ResponseState.Success) === ResponseState.Success;

/**
 * A change of the customer's things in the shop, from the tap until its end is known or nobody can tell. A second tap
 * meanwhile does nothing. It is made where a class has its fields:
 *
 *     readonly saving = new Change();
 *     this.saving.run(this.rest.save(name), { done, unclear: () => whenDone(this.isNamed(name), done) });
 */
export class Change extends TapGuard {
  private readonly toasts = inject(ToastHelper);

  run<T>(request: Observable<T>, { done, isDone = hasSucceeded, refused, unclear, failed }: Ends<T>): void {
    const answered = request.pipe(
      switchMap((answer) => (answer == null && !isDone(answer) ? throwError(emptyAnswer) : of(answer))),
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unclear') return throwError(() => failure);
        // first the shop is asked, then the customer hears how it ended
        failure.shown = true;
        return this.lookUp(unclear);
      }),
    );
    this.once(answered).subscribe({
      next: (answer) => {
        if (isDone(answer)) done(answer);
        else if (refused) refused(answer);
        else void this.toasts.show('System error!');
      },
      error: () => failed?.(),
    });
  }

  /** Ends without an answer. */
  private lookUp(unclear: Ends<unknown>['unclear']): Observable<never> {
    return defer(() => unclear() ?? of(false)).pipe(
      last(undefined, false),
      tap((isKnown) => isKnown || void this.toasts.show(NOT_KNOWN)),
      ignoreElements(),
    );
  }
}
