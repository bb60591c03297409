import { DestroyRef, inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import {
  BehaviorSubject,
  catchError,
  concat,
  defer,
  filter,
  finalize,
  map,
  Observable,
  of,
  race,
  Subscription,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { HttpService } from '../core/http/http-service';
import { withLoadingIndicator } from './with-loading-indicator';

/** Milliseconds for which the screen is covered, and for which a pending question holds up the next one. */
const RESPONSE_WAIT_MS = 4000;
/** The longest pause between two questions, in milliseconds. The first pause lasts a second, each later one a second more. */
const MAX_POLL_DELAY_MS = 10_000;

/** Whoever answers for a server that is slow or away: the server itself may still be at it. */
const GATEWAYS = ['502', '503', '504'];

/** Milliseconds for which the shop may still be at a change that ended like this: none once it has answered anything. */
export function maxServerTimeMs({ status }: HttpError): number {
  return Number(status) > 0 && !GATEWAYS.includes(status) ? 0 : HttpService.TIMEOUT_SECONDS;
}

/**
 * Finds out what became of a change that spends money, when its response was lost. Asks the server until an answer is certain:
 * at first under a cover over the screen, then in the background. Create it in a field initializer; it ends with the page.
 */
export class OutcomePoller<T> {
  /** Whether the outcome is still unknown. */
  isPolling = false;
  /** Whether the screen is covered until the answer comes. */
  isBlocking = false;

  private readonly indicators = inject(LoadingController);
  /** Number of the last question. */
  private asked = 0;
  /** The newest response: the number of its question, and the answer if it is certain. */
  private readonly response = new BehaviorSubject<{ to: number; answer?: T }>({ to: 0 });
  private next?: Subscription;
  private waiting?: Subscription;

  /**
   * @param check emits undefined as long as nothing is certain
   * @param onResult called with the first certain answer
   */
  constructor(
    private readonly check: () => Observable<T | undefined>,
    private readonly onResult: (answer: T) => void,
  ) {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /**
   * Asks at once. Earlier questions stay pending: on a slow line none would ever be answered otherwise.
   * @param patience milliseconds for which the screen is covered, and as long again while a question is pending
   */
  poll(patience = RESPONSE_WAIT_MS): void {
    this.waiting?.unsubscribe();
    this.isPolling = true;
    this.isBlocking = patience > 0;
    this.send();
    const answer = this.response.pipe(
      map(({ answer }) => answer),
      filter((answer) => answer !== undefined),
      take(1),
    );
    const covered = withLoadingIndicator(this.indicators, answer.pipe(takeUntil(this.after(patience, patience)))).pipe(
      finalize(() => (this.isBlocking = false)),
    );
    this.waiting = (patience ? concat(covered, answer) : answer).pipe(take(1)).subscribe((answer) => {
      this.stop();
      this.onResult(answer);
    });
  }

  stop(): void {
    this.waiting?.unsubscribe();
    this.next?.unsubscribe();
    // ends the pending questions
    this.response.next({ to: ++this.asked });
    this.isPolling = this.isBlocking = false;
  }

  private send(pause = 1000): void {
    const number = ++this.asked;
    this.next?.unsubscribe();
    this.next = this.after(pause, RESPONSE_WAIT_MS).subscribe(() =>
      this.send(Math.min(MAX_POLL_DELAY_MS, pause + 1000)),
    );
    // an earlier question must not bring back old data
    const later = this.response.pipe(filter(({ to }) => to > number));
    defer(this.check)
      .pipe(
        catchError((failure: HttpError) => {
          failure.isHandled = true;
          return of(undefined);
        }),
        takeUntil(later),
      )
      .subscribe((answer) => this.response.next({ to: number, answer }));
  }

  /** Emits after so many milliseconds. If a question is pending then, waits for its response, but not longer than `more`. */
  private after(ms: number, more: number): Observable<unknown> {
    const response = timer(ms).pipe(
      map(() => this.asked),
      switchMap((last) => this.response.pipe(filter(({ to }) => to >= last))),
    );
    return race(response, timer(ms + more));
  }
}
