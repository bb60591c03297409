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
import { emptyResponseError, HttpError, orDefault, suppressErrorToast, toHttpError } from '../core/http/http-error';
import { ApiResult, isRefusal, ResponseState } from '../core/response-state';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { untilNavigated } from '../core/util/navigation-queue';
import { SubmitGuard } from './request-guards';
import { withLoadingIndicator } from './with-loading-indicator';

/**
 * Result of checking a change whose outcome was unknown. A function shows the outcome, true means that it was already shown,
 * and false that it is still unknown.
 */
export type CheckedOutcome = (() => void) | boolean;

/** Emits what the server has now if it has made the change, otherwise false or undefined. */
type OutcomeCheck<T> = Observable<T | false | undefined>;

export interface MutationOptions<T> {
  onSuccess: (response: T) => void;
  /**
   * By default the `state` of the response must be `Success`. An empty response counts as lost, unless this function accepts
   * it.
   */
  isSuccess?: (response: T) => boolean;
  /** By default a toast shows a general error message. */
  onRefused?: (response: T) => void;
  /**
   * Called when the response was lost or empty, and if the server refuses the next attempt. Checks whether the server has
   * made the change, usually with `ifServerConfirms()`. If the outcome stays unknown, a toast says so.
   */
  onUnknownOutcome: () => ObservableInput<CheckedOutcome> | void;
  /**
   * Called when the request failed and surely changed nothing. Undoes what the screen showed in advance. The error was
   * already shown.
   */
  onNotApplied?: () => void;
  /** Covers the screen with a loading indicator until the outcome is known. */
  loading?: LoadingController;
}

export const UNKNOWN_OUTCOME = "We don't know yet whether this has worked. Please look before you try again.";

/** After a server error, its untranslated message comes first. */
const unknownOutcomeText = ({ type, message }: HttpError) =>
  type === 'server' ? `${message}.\n${UNKNOWN_OUTCOME.zvtranslate()}` : UNKNOWN_OUTCOME;

/** The server may still be working on the change during the first check. */
const SECOND_CHECK_DELAY_MS = 1000;

const hasSuccessState = (response: unknown) => (response as ApiResult | null)?.state === ResponseState.Success;

/**
 * For `onUnknownOutcome`: calls `onSuccess` with the result of the check if the server has made the change. The check must
 * look for something that only this change can have caused.
 */
export const ifServerConfirms = <T>(
  check: OutcomeCheck<T>,
  onSuccess: (found: T) => void,
): Observable<CheckedOutcome> =>
  checkOutcome(check).pipe(map((found) => found !== undefined && (() => onSuccess(found))));

/** Runs the check up to twice, a second apart. Emits its result, or undefined if the change is not confirmed. */
export const checkOutcome = <T>(check: OutcomeCheck<T>): Observable<T | undefined> =>
  concat(check.pipe(orDefault(false)), checkAfterDelay(check)).pipe(
    map((found) => (found === false ? undefined : (found as T | undefined))),
    first((found) => found !== undefined, undefined),
  );

/**
 * Runs the check once, after a second. For a check that changes something itself, such as a login. Emits false if it fails.
 */
export const checkAfterDelay = <T>(check: Observable<T>): Observable<T | false> =>
  timer(SECOND_CHECK_DELAY_MS).pipe(switchMap(() => check.pipe(orDefault(false as const))));

/**
 * For changes that can only be confirmed by comparing the state before and after, such as a number that has grown. Returns
 * `request`, which loads the state and then makes the change, and `isDone`, the check for `ifServerConfirms()`. If the state
 * can't be loaded, the change is made all the same, but can't be confirmed.
 * @param isNew compares the states, and returns what the change has caused, or false
 */
export function withBaseline<S, T, F>(
  state: Observable<S>,
  change: Observable<T>,
  isNew: (now: S, before: S) => F | false | undefined,
) {
  let before: S | undefined;
  const request = state.pipe(
    catchError((error: HttpError) => {
      // after a 401 the change is not sent, and only the message to sign in again is shown
      if (error.status === '401') throw error;
      // after another error the change is made nevertheless, but `isDone` can't confirm it
      suppressErrorToast(error);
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
 * An `isSuccess` for endpoints that don't report success by a state: any response is a success, also an empty one, unless its
 * state is a known refusal. 0 is always a success here, even if it is an error for other endpoints of this server.
 */
export const wasNotRefused = (response: unknown) => {
  const { state } = (response ?? {}) as Partial<ApiResult>;
  return state === 0 || !isRefusal(state);
};

/**
 * Operator that treats `false` and unknown states as a lost response, so that the outcome is checked. For important changes
 * whose `isSuccess` is `wasNotRefused`.
 */
export const unknownStateAsLost = <T>() =>
  map((response: T): T => {
    const { state } = (response ?? {}) as Partial<ApiResult>;
    // an address has a `state`, too: the name of a province
    const isKnown = !Number(state) || state === ResponseState.Success || isRefusal(state);
    if (response === false || !isKnown) throw emptyResponseError();
    return response;
  });

/**
 * A change of the customer's data on the server. Ignores further taps until the outcome is known or can't be found out, and
 * until the screen that it opens is shown. Create it in a field initializer:
 *
 *     readonly saving = new Mutation();
 *     const onUnknownOutcome = () => ifServerConfirms(this.isNamed(name), onSuccess);
 *     this.saving.run(this.rest.save(name), { onSuccess, onUnknownOutcome });
 */
export class Mutation extends SubmitGuard {
  private readonly toasts = inject(ToastHelper);
  /** If true, the server may have made the last change, and refuse to repeat it. */
  private isLastOutcomeUnknown = false;

  /**
   * Sends the request, finds out whether the change was made, and handles the outcome as the options say. Ignores the
   * outcome if another customer has signed in meanwhile.
   */
  run<T>(request: Observable<T>, options: MutationOptions<T>): void {
    const { isSuccess = hasSuccessState, onNotApplied, onUnknownOutcome, loading } = options;
    const { customerId } = ClientInfo.instance;
    const outcome = request.pipe(
      concatMap((response) => {
        const hasSucceeded = isSuccess(response);
        if (response == null && !hasSucceeded) throw emptyResponseError();
        const handleResponse = () => this.handleResponse(response, hasSucceeded, options);
        // the server may refuse a change because it has already made it at the previous attempt
        const lastOutcome = this.isLastOutcomeUnknown && !hasSucceeded ? this.checkChange(onUnknownOutcome) : of(false);
        this.isLastOutcomeUnknown = false;
        return lastOutcome.pipe(map((checked) => (typeof checked === 'function' ? checked : handleResponse)));
      }),
      catchError((caught: HttpError | Error) => {
        const error = toHttpError(caught);
        if (error.outcome !== 'unknown') return of(() => onNotApplied?.());
        // no toast yet: the check may still find out the outcome
        error.isHandled = true;
        return this.checkAfterLostResponse(onUnknownOutcome, error);
      }),
    );
    const handledOutcome = (loading ? withLoadingIndicator(loading, outcome) : outcome).pipe(
      filter(() => {
        const { customerId: currentId = customerId } = ClientInfo.instance;
        return customerId === undefined || currentId === customerId;
      }),
      // calls the emitted function, which shows the outcome
      concatMap(untilNavigated),
    );
    this.exhaust(handledOutcome).subscribe();
  }

  /** Opens a screen, and is pending until it is shown. For a screen that opens only after `run()` has ended. */
  navigate(open: () => void): void {
    this.exhaust(untilNavigated(open)).subscribe();
  }

  /** Calls `onSuccess`, or after a refusal `onRefused`. Without `onRefused`, shows a general error message. */
  private handleResponse<T>(response: T, hasSucceeded: boolean, { onSuccess, onRefused }: MutationOptions<T>): void {
    if (hasSucceeded) onSuccess(response);
    else if (onRefused) onRefused(response);
    else void this.toasts.show('System error!');
  }

  /**
   * Checks the outcome with `onUnknownOutcome`. Emits a function that shows the outcome, or that it is still unknown.
   */
  private checkAfterLostResponse(
    onUnknownOutcome: MutationOptions<unknown>['onUnknownOutcome'],
    error: HttpError,
  ): Observable<() => void> {
    return this.checkChange(onUnknownOutcome).pipe(
      map((checked) => {
        this.isLastOutcomeUnknown = !checked;
        return () => {
          if (typeof checked === 'function') checked();
          else if (!checked) void this.toasts.show(unknownOutcomeText(error));
        };
      }),
    );
  }

  /** Emits the last result of `onUnknownOutcome`, or false if there is none. */
  private checkChange(onUnknownOutcome: MutationOptions<unknown>['onUnknownOutcome']): Observable<CheckedOutcome> {
    return defer(() => onUnknownOutcome() ?? of(false)).pipe(last(undefined, false));
  }
}
