import { inject } from '@angular/core';
import { HttpError, suppressErrorToast } from '../core/http/http-error';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';

/**
 * Why a page loads data:
 * - `first-load`: none of the old data may stay. Also for another query, and for "Reload" after an error.
 * - `refresh`: the page has become visible again, or data beside it was reloaded.
 * - `pull-to-refresh`: the customer has pulled the page down.
 * - `session-changed`: the customer, the language or the currency has changed.
 * - `invalidated`: the customer has changed something that the data contains.
 */
export type LoadReason = 'first-load' | 'refresh' | 'pull-to-refresh' | 'session-changed' | 'invalidated';

/** How much of the old data may be outdated: 0 nothing, 1 a part, 2 everything. */
const STALENESS: Record<LoadReason, number> = {
  refresh: 0,
  'pull-to-refresh': 0,
  invalidated: 1,
  'session-changed': 2,
  'first-load': 2,
};

type SessionKey = Pick<ClientInfo, 'customerId' | 'currencyId'>;

/**
 * Whether data of one session may be shown in another. After a change of currency, amounts would get the wrong sign. But data
 * of a visitor always stays when they sign in.
 */
const isValidFor = ({ customerId, currencyId }: SessionKey, dataSession: SessionKey) =>
  (customerId === dataSession.customerId && currencyId === dataSession.currencyId) ||
  (customerId !== undefined && dataSession.customerId === undefined);

/**
 * Decides whether a page keeps its old data while it reloads, and when that fails:
 * - Unchanged data stays in both cases.
 * - Data that was changed, or is reloaded in another language, stays until the reload fails.
 * - Data of another query, customer or currency is removed at once.
 */
export class StaleDataPolicy {
  private static errorToastShownAt = 0;

  /** Value of `STALENESS`. Only a successful load lowers it. */
  private staleness = STALENESS['first-load'];
  private isPullToRefresh = false;
  private readonly session = ClientInfo.instance;
  /** Session of the last request. May differ from the current one when the response arrives. */
  private requestSession = this.currentSession;
  private dataSession?: SessionKey;
  private readonly toasts = inject(ToastHelper);

  /** Returns whether the old data may stay while the page loads: not data of another query, customer or currency. */
  onLoadStart(reason: LoadReason): boolean {
    this.requestSession = this.currentSession;
    const isOtherSession = !!this.dataSession && !isValidFor(this.requestSession, this.dataSession);
    this.isPullToRefresh = reason === 'pull-to-refresh';
    this.staleness = Math.max(this.staleness, STALENESS[isOtherSession ? 'session-changed' : reason]);
    return reason !== 'first-load' && !isOtherSession;
  }

  /** Marks the shown data as up to date. */
  onLoadSuccess(): void {
    this.staleness = 0;
    this.dataSession = this.requestSession;
  }

  /** Call it when the data is about to be changed on another page: it must not stay if the next reload fails. */
  markOutdated(): void {
    this.staleness = Math.max(this.staleness, STALENESS.invalidated);
  }

  /**
   * Returns whether all of the old data is still valid, so that the page keeps it. Shows an error message only after a
   * pull-to-refresh.
   */
  onLoadError(error: HttpError): boolean {
    suppressErrorToast(error);
    if (!this.staleness && this.isPullToRefresh) this.showErrorToast();
    return !this.staleness;
  }

  /** Whether the old data must be removed, since all of it may be wrong. */
  get mustRemove(): boolean {
    return this.staleness === STALENESS['first-load'];
  }

  private get currentSession(): SessionKey {
    const { lastCustomerId: customerId, currencyId } = this.session;
    return { customerId, currencyId };
  }

  /** Shows an error message, but only one for all parts of the page that fail together. */
  private showErrorToast(): void {
    if (Date.now() < StaleDataPolicy.errorToastShownAt + ToastHelper.getDuration()) return;
    StaleDataPolicy.errorToastShownAt = Date.now();
    void this.toasts.show('Loading failed.Please try again.');
  }
}
