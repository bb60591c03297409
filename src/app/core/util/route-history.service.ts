import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { withoutVisitNumber } from './open-page';

/** Remembers where the customer came from, since the first time that a page asked. */
@Injectable({ providedIn: 'root' })
export class RouteHistoryService {
  /** The address of each page that she comes to. */
  readonly visited$ = new Subject<string>();
  private previousUrl?: string;
  private currentUrl: string;

  constructor() {
    const router = inject(Router);
    this.currentUrl = router.url;
    router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      this.previousUrl = this.currentUrl;
      this.currentUrl = withoutVisitNumber(event.url);
      this.visited$.next(this.currentUrl);
    });
  }

  /** The address before the last completed navigation. */
  getPreviousUrl(): string | undefined {
    return this.previousUrl;
  }
}
