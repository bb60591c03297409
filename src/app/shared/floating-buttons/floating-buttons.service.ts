import { Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

/** Whether a floating button shows, or what it does. Each page can add a value, and the one added last applies. */
class FloatingButtonSetting<T> {
  readonly current$: BehaviorSubject<T>;
  private entries: { token: number; value: T }[] = [];
  private lastToken = 0;

  constructor(private readonly defaultValue: T) {
    this.current$ = new BehaviorSubject(defaultValue);
  }

  /** Adds the value of a new page, which applies from now on. Returns the token to remove it with. */
  add(value: T): number {
    const token = ++this.lastToken;
    this.entries.push({ token, value });
    this.current$.next(value);
    return token;
  }

  /** Changes the current value, and that of the newest page, if any. */
  change(value: T): void {
    const top = this.entries.at(-1);
    if (top) top.value = value;
    this.current$.next(value);
  }

  /**
   * Removes the value of one page, or of all pages if there is no token. Then the newest remaining value applies, or the
   * default.
   */
  clear(token?: number): void {
    this.entries = token === undefined ? [] : this.entries.filter((entry) => entry.token !== token);
    const top = this.entries.at(-1);
    this.current$.next(top ? top.value : this.defaultValue);
  }
}

/**
 * Which floating buttons show, and what "back to top" does. A page sets this when it is entered, and clears it when it is
 * left.
 */
@Injectable({ providedIn: 'root' })
export class FloatingButtonsService {
  private readonly backToTopVisibility = new FloatingButtonSetting(false);
  private readonly helpVisibility = new FloatingButtonSetting(true);
  private readonly backToTopCallback = new FloatingButtonSetting<(() => void) | undefined>(undefined);

  readonly backTopShow$ = this.backToTopVisibility.current$.asObservable();
  readonly showHelp$ = this.helpVisibility.current$.asObservable();
  /** Emits while the content of the current page scrolls. */
  readonly scrolled$ = new Subject<void>();

  /** Sets whether "back to top" shows on a new page. Returns the token for `clearBackTopShow()`. */
  setBackTopShowWithToken(show: boolean): number {
    return this.backToTopVisibility.add(show);
  }

  /** Changes whether "back to top" shows on the current page. */
  setBackTopShow(show: boolean): void {
    this.backToTopVisibility.change(show);
  }

  clearBackTopShow(token?: number): void {
    this.backToTopVisibility.clear(token);
  }

  getBackTopShow(): boolean {
    return this.backToTopVisibility.current$.value;
  }

  setShowHelpWithToken(show: boolean): number {
    return this.helpVisibility.add(show);
  }

  clearShowHelp(token?: number): void {
    this.helpVisibility.clear(token);
  }

  getShowHelp(): boolean {
    return this.helpVisibility.current$.value;
  }

  /** Sets what "back to top" does on a new page. Returns the token for `clearBackToTopCallback()`. */
  setBackToTopCallback(scrollToTop: () => void): number {
    return this.backToTopCallback.add(scrollToTop);
  }

  clearBackToTopCallback(token?: number): void {
    this.backToTopCallback.clear(token);
  }

  executeBackToTop(): void {
    this.backToTopCallback.current$.value?.();
  }
}
