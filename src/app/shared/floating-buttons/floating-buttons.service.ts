import { Injectable } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';

/** What the pages want, newest on top: it counts until its page takes it back. */
class Wishes<T> {
  readonly current$: BehaviorSubject<T>;
  private wishes: { token: number; value: T }[] = [];
  private lastToken = 0;

  constructor(private readonly unasked: T) {
    this.current$ = new BehaviorSubject(unasked);
  }

  add(value: T): number {
    const token = ++this.lastToken;
    this.wishes.push({ token, value });
    this.current$.next(value);
    return token;
  }

  change(value: T): void {
    const top = this.wishes.at(-1);
    if (top) top.value = value;
    this.current$.next(value);
  }

  /** Without a token all wishes go. */
  clear(token?: number): void {
    this.wishes = token === undefined ? [] : this.wishes.filter((wish) => wish.token !== token);
    const top = this.wishes.at(-1);
    this.current$.next(top ? top.value : this.unasked);
  }
}

/**
 * The page on screen says whether the back-to-top and the help button show, and what back-to-top does. It sets the three
 * when it is about to show and clears them by their tokens when it leaves; the page below then finds its own again.
 */
@Injectable({ providedIn: 'root' })
export class FloatingButtonsService {
  private readonly backTop = new Wishes(false);
  private readonly help = new Wishes(true);
  private readonly backToTop = new Wishes<(() => void) | undefined>(undefined);

  readonly backTopShow$ = this.backTop.current$.asObservable();
  readonly showHelp$ = this.help.current$.asObservable();
  /** The content of the page on screen moves. Nobody hears that from outside of it. */
  readonly scrolled$ = new Subject<void>();

  setBackTopShowWithToken(show: boolean): number {
    return this.backTop.add(show);
  }

  /** For the page on top, while it scrolls. */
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
