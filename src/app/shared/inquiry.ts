import { DestroyRef, inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import {
  catchError,
  concat,
  defer,
  filter,
  finalize,
  Observable,
  of,
  repeat,
  Subscription,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { HttpService } from '../core/http/http-service';
import { whileLoading } from './while-loading';

/** Milliseconds for which the customer waits for a certain answer; then the page is hers again, and says what is known. */
const PATIENCE = 4000;
/** The longest pause between two questions; the first ones follow each other sooner. */
const PAUSE = 10_000;

/** Whoever answers for a server that is slow or away: the server itself may still be at it. */
const GATEWAYS = ['502', '503', '504'];

/** Milliseconds for which the shop may still be at a change that ended like this: none once it has answered anything. */
export function mayStillTake({ status }: HttpError): number {
  return Number(status) > 0 && !GATEWAYS.includes(status) ? 0 : HttpService.TIMEOUT_SECONDS;
}

/**
 * What became of a change that spends money, when its answer was lost. The shop is asked until it says something certain: at
 * first while the customer waits, then quietly, and at once whenever she asks. Until then nothing is known, and the page says
 * so. It is made where a class has its fields, and ends with the page.
 */
export class Inquiry<T> {
  /** Nobody knows yet. */
  isOpen = false;
  /** The customer waits for the answer. */
  isBusy = false;

  private readonly indicators = inject(LoadingController);
  private asking?: Subscription;

  /**
   * @param question answers nothing as long as the shop has said nothing certain
   * @param told gets the first answer that is one
   */
  constructor(
    private readonly question: () => Observable<T | undefined>,
    private readonly told: (answer: T) => void,
  ) {
    inject(DestroyRef).onDestroy(() => this.close());
  }

  /** @param patience milliseconds for which the customer waits; with 0 she hears only of the end */
  ask(patience = PATIENCE): void {
    this.asking?.unsubscribe();
    this.isOpen = true;
    this.isBusy = patience > 0;
    const answers = this.answers();
    const waiting = whileLoading(this.indicators, answers.pipe(takeUntil(timer(patience)))).pipe(
      finalize(() => (this.isBusy = false)),
    );
    this.asking = (patience ? concat(waiting, answers) : answers).pipe(take(1)).subscribe((answer) => {
      this.isOpen = this.isBusy = false;
      this.told(answer);
    });
  }

  close(): void {
    this.asking?.unsubscribe();
    this.isOpen = this.isBusy = false;
  }

  private answers(): Observable<T> {
    return defer(this.question).pipe(
      catchError((failure: HttpError) => {
        failure.shown = true;
        return of(undefined);
      }),
      repeat({ delay: (asked) => timer(Math.min(PAUSE, asked * 1000)) }),
      filter((answer): answer is T => answer !== undefined),
      take(1),
    );
  }
}
