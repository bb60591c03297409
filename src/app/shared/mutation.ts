import { inject } from '@angular/core';
import type { LoadingController } from '@ionic/angular/loading-controller';
import {
  catchError,
  concat,
  concatMap,
  defer,
  filter,
  first,
  last,
  map,
  Observable,
  ObservableInput,
  of,
  switchMap,
  timer,
} from 'rxjs';
import { emptyResponseError, HttpError, orDefault, suppressErrorToast } from '../core/http/http-error';
import { ApiResult, isRefusal, ResponseState } from '../core/response-state';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { untilNavigated } from '../core/util/navigation-queue';
import { SubmitGuard } from './request-guards';
import { withLoadingIndicator } from './with-loading-indicator';

/** How an unclear end was cleared up: what is to be done now, or whether the customer knows by now. */
export type Resolution = (() => void) | boolean;

/** Answers false or undefined as long as the shop has not done what was asked for. */
type OutcomeCheck<T> = Observable<T | false | undefined>;

/** The three ends of a change. None is silent. */
export interface MutationOptions<T> {
  onSuccess: (answer: T) => void;
  /** Whether an answer says that the shop did it; else its state must be "success". An empty one says so only here. */
  isSuccess?: (answer: T) => boolean;
  /** The shop said no: tells the customer why. Else the customer hears of an error. */
  onRefused?: (answer: T) => void;
  /**
   * Nobody knows whether the shop did it, since the answer was lost or empty: asks how things stand now, mostly by
   * `whenDone`, or shows that. Unless the customer then knows the end, she hears that nobody does.
   */
  onUnknownOutcome: () => ObservableInput<Resolution> | void;
  /** It surely was not done, and the customer has heard why: puts back what the screen showed in advance. */
  onNotApplied?: () => void;
  /** Covers the screen until the end is known. */
  loading?: LoadingController;
}

/** Said of a change of which nobody knows whether the shop did it. */
export const UNKNOWN_OUTCOME = "We don't know yet whether this has worked. Please look before you try again.";

/** A fault of the server has its name, which is the same in all languages. */
const notKnownAfter = ({ type, message }: HttpError) =>
  type === 'server' ? `${message}.\n${UNKNOWN_OUTCOME.zvtranslate()}` : UNKNOWN_OUTCOME;

/** The shop may still be at it when the phone asks for the first time: milliseconds until it asks once more. */
const SECOND_CHECK_DELAY_MS = 1000;

const hasSucceeded = (answer: unknown) => (answer as ApiResult | null)?.state === ResponseState.Success;

/**
 * For the unclear end of a change. The question compares what was asked for with what the shop has now: a sign that is also
 * there when nothing was done is none. When they agree, it goes on as done, with what the question found.
 */
export const ifConfirmed = <T>(question: OutcomeCheck<T>, done: (found: T) => void): Observable<Resolution> =>
  checkOutcome(question).pipe(map((found) => found !== undefined && (() => done(found))));

/** What the question finds, at once or when the shop has had its time; undefined when nobody can tell. */
export const checkOutcome = <T>(question: OutcomeCheck<T>): Observable<T | undefined> =>
  concat(question.pipe(orDefault(false)), checkAfterDelay(question)).pipe(
    map((found) => (found === false ? undefined : (found as T | undefined))),
    first((found) => found !== undefined, undefined),
  );

/** For a question that changes something itself: it is asked only once, when the shop has had its time. */
export const checkAfterDelay = <T>(question: Observable<T>): Observable<T | false> =>
  timer(SECOND_CHECK_DELAY_MS).pipe(switchMap(() => question.pipe(orDefault(false as const))));

/**
 * For a change that shows only beside what was there before, such as a larger number: looks first, then makes the change.
 * `isDone` is the question for `whenDone`, and can't say yes when nobody knows how things stood.
 */
export function withBaseline<S, T, F>(
  state: Observable<S>,
  change: Observable<T>,
  isNew: (now: S, before: S) => F | false | undefined,
) {
  let before: S | undefined;
  const request = state.pipe(
    catchError((failure: HttpError) => {
      // whoever has to sign in again first is told so, and nothing else
      if (failure.status === '401') throw failure;
      suppressErrorToast(failure);
      return of(undefined);
    }),
    concatMap((found) => {
      before = found;
      return change;
    }),
  );
  return { request, isDone: state.pipe(map((now) => before !== undefined && isNew(now, before))) };
}

/**
 * For endpoints of which any answer counts, also an empty one: the shop refused only with a state that stands for that. No
 * state, 0 and numbers that nobody knows are a yes.
 */
export const wasNotRefused = (answer: unknown) => !isRefusal((answer as Partial<ApiResult> | null)?.state);

/**
 * For such an endpoint, where much hangs on it: a plain "no", or a number that nobody knows, is as good as a lost answer, and
 * the shop is asked what it has done.
 */
export const unknownStateAsLost = <T>() =>
  map((answer: T): T => {
    const { state } = (answer ?? {}) as Partial<ApiResult>;
    // a record may call a province so
    const isKnown = !Number(state) || state === ResponseState.Success || isRefusal(state);
    if (answer === false || !isKnown) throw emptyResponseError();
    return answer;
  });

/**
 * A change of the customer's things in the shop, from the tap until its end is known or nobody can tell, and the page is there
 * that it leads to. A second tap meanwhile does nothing. It is made where a class has its fields:
 *
 *     readonly saving = new Change();
 *     this.saving.run(this.rest.save(name), { done, unclear: () => whenDone(this.isNamed(name), done) });
 */
export class Mutation extends SubmitGuard {
  private readonly toasts = inject(ToastHelper);
  /** Nobody knows whether the last one was done. If it was, the shop may refuse to do it again. */
  private isLastOutcomeUnknown = false;

  run<T>(request: Observable<T>, ends: MutationOptions<T>): void {
    const { isSuccess: isDone = hasSucceeded, onNotApplied: failed, onUnknownOutcome: unclear, loading: cover } = ends;
    const { customerId } = ClientInfo.instance;
    const end = request.pipe(
      concatMap((answer) => {
        const isOver = isDone(answer);
        if (answer == null && !isOver) throw emptyResponseError();
        const told = () => this.answered(answer, isOver, ends);
        const wasDone = this.isLastOutcomeUnknown && !isOver ? this.ask(unclear) : of(false);
        this.isLastOutcomeUnknown = false;
        return wasDone.pipe(map((finding) => (typeof finding === 'function' ? finding : told)));
      }),
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unknown') return of(() => failed?.());
        // first the shop is asked, then the customer hears how it ended
        failure.isHandled = true;
        return this.clearUp(unclear, failure);
      }),
    );
    const whole = (cover ? withLoadingIndicator(cover, end) : end).pipe(
      filter(() => {
        const { customerId: now = customerId } = ClientInfo.instance;
        // what one customer has asked for is no business of the next one
        return customerId === undefined || now === customerId;
      }),
      concatMap(untilNavigated),
    );
    this.exhaust(whole).subscribe();
  }

  /** For what leads on only after its end. */
  navigate(open: () => void): void {
    this.exhaust(untilNavigated(open)).subscribe();
  }

  private answered<T>(answer: T, isDone: boolean, { onSuccess: done, onRefused: refused }: MutationOptions<T>): void {
    if (isDone) done(answer);
    else if (refused) refused(answer);
    else void this.toasts.show('System error!');
  }

  private clearUp(unclear: MutationOptions<unknown>['onUnknownOutcome'], failure: HttpError): Observable<() => void> {
    return this.ask(unclear).pipe(
      map((finding) => {
        this.isLastOutcomeUnknown = !finding;
        return () => {
          if (typeof finding === 'function') finding();
          else if (!finding) void this.toasts.show(notKnownAfter(failure));
        };
      }),
    );
  }

  private ask(unclear: MutationOptions<unknown>['onUnknownOutcome']): Observable<Resolution> {
    return defer(() => unclear() ?? of(false)).pipe(last(undefined, false));
  }
}
