import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { withoutVisitNumber } from './open-page';

/** Remembers the previous URL. Starts when the service is first injected. */
@Injectable({ providedIn: 'root' })
export class RouteHistoryService {
  /** Emits the current URL after each navigation. */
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

  getPreviousUrl(): string | undefined {
    return this.previousUrl;
  }
}
