import { Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

/** One setting for each open page. The newest one counts until its page removes it. */
class PageValues<T> {
  readonly current$: BehaviorSubject<T>;
  private entries: { token: number; value: T }[] = [];
  private lastToken = 0;

  constructor(private readonly defaultValue: T) {
    this.current$ = new BehaviorSubject(defaultValue);
  }

  add(value: T): number {
    const token = ++this.lastToken;
    this.entries.push({ token, value });
    this.current$.next(value);
    return token;
  }

  change(value: T): void {
    const top = this.entries.at(-1);
    if (top) top.value = value;
    this.current$.next(value);
  }

  /** Removes the value of one page, or all values without a token. */
  clear(token?: number): void {
    this.entries = token === undefined ? [] : this.entries.filter((entry) => entry.token !== token);
    const top = this.entries.at(-1);
    this.current$.next(top ? top.value : this.defaultValue);
  }
}

/**
 * Holds which floating buttons show, and what "back to top" does. A page sets the three values when it is about to be shown,
 * and clears them with their tokens when it is left. Then those of the page below count again.
 */
@Injectable({ providedIn: 'root' })
export class FloatingButtonsService {
  private readonly backTop = new PageValues(false);
  private readonly help = new PageValues(true);
  private readonly backToTop = new PageValues<(() => void) | undefined>(undefined);

  readonly backTopShow$ = this.backTop.current$.asObservable();
  readonly showHelp$ = this.help.current$.asObservable();
  /** Emits while the content of the current page scrolls. */
  readonly scrolled$ = new Subject<void>();

  setBackTopShowWithToken(show: boolean): number {
    return this.backTop.add(show);
  }

  /** Changes the value of the top page. */
  setBackTopShow(show: boolean): void {
    this.backTop.change(show);
  }

  clearBackTopShow(token?: number): void {
    this.backTop.clear(token);
  }

  getBackTopShow(): boolean {
    return this.backTop.current$.value;
  }

  setShowHelpWithToken(show: boolean): number {
    return this.help.add(show);
  }

  clearShowHelp(token?: number): void {
    this.help.clear(token);
  }

  getShowHelp(): boolean {
    return this.help.current$.value;
  }

  setBackToTopCallback(scrollToTop: () => void): number {
    return this.backToTop.add(scrollToTop);
  }

  clearBackToTopCallback(token?: number): void {
    this.backToTop.clear(token);
  }

  executeBackToTop(): void {
    this.backToTop.current$.value?.();
  }
}
