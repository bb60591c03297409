import { inject } from '@angular/core';
import { HttpError, suppressErrorToast } from '../core/http/http-error';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';

/**
 * Why a page loads data:
 * - `replace`: the first load, another query, or a tap on "Reload".
 * - `refresh`: the page has become visible again, or data beside it was reloaded.
 * - `pull-to-refresh`: the customer has pulled the page down.
 * - `session-changed`: the customer, the language or the currency has changed.
 * - `invalidated`: the customer has changed something that the data contains.
 */
export type LoadReason = 'replace' | 'refresh' | 'pull-to-refresh' | 'session-changed' | 'invalidated';

/** How much of the shown data may be wrong until the response arrives: 0 nothing, 1 a part, 2 everything. */
const DOUBTS: Record<LoadReason, number> = {
  refresh: 0,
  'pull-to-refresh': 0,
  invalidated: 1,
  'session-changed': 2,
  replace: 2,
};

type Owner = Pick<ClientInfo, 'customerId' | 'currencyId'>;

/**
 * Whether data loaded for `owner` may be shown in this session. Not in another currency: amounts would get the wrong sign. Data
 * of a visitor may stay when they sign in.
 */
const isFor = ({ customerId, currencyId }: Owner, owner: Owner) =>
  (customerId === owner.customerId && currencyId === owner.currencyId) ||
  (customerId !== undefined && owner.customerId === undefined);

/**
 * Decides whether a page keeps its old data while it reloads, and when the reload fails:
 * - The same data is reloaded: the page keeps it in both cases. Only after a pull-to-refresh, a toast reports the error.
 * - The data was changed, or is reloaded in another language: the page keeps it until the reload fails, then shows the error.
 * - Another query, customer or currency: the page removes it at once.
 */
export class StaleDataPolicy {
  private static errorShownAt = 0;

  private doubt = DOUBTS.replace;
  private isPulled = false;
  private readonly session = ClientInfo.instance;
  /** Session of the last request. It may have changed when the response arrives. */
  private asker = this.current;
  /** Session for which the shown data was loaded. */
  private owner?: Owner;
  private readonly toasts = inject(ToastHelper);

  /** Called when a load starts. Returns whether the page may keep its old data meanwhile. */
  onLoadStart(why: LoadReason): boolean {
    this.asker = this.current;
    const isForeign = !!this.owner && !isFor(this.asker, this.owner);
    this.isPulled = why === 'pull-to-refresh';
    this.doubt = Math.max(this.doubt, DOUBTS[isForeign ? 'session-changed' : why]);
    return why !== 'replace' && !isForeign;
  }

  onLoadSuccess(): void {
    this.doubt = 0;
    this.owner = this.asker;
  }

  /** Call it when the data is about to be changed on another page: it must not stay if the next reload fails. */
  dropIfReloadFails(): void {
    this.doubt = Math.max(this.doubt, DOUBTS.invalidated);
  }

  /** Called when a load has failed. Returns whether the page keeps its old data and shows no error. */
  onLoadError(failure: HttpError): boolean {
    suppressErrorToast(failure);
    if (!this.doubt && this.isPulled) this.showLoadError();
    return !this.doubt;
  }

  /** Whether the old data must be removed, since all of it may be wrong. */
  get mustRemove(): boolean {
    return this.doubt === DOUBTS.replace;
  }

  private get current(): Owner {
    const { lastCustomerId: customerId, currencyId } = this.session;
    return { customerId, currencyId };
  }

  /** Shows one toast for all parts of the page that fail together. */
  private showLoadError(): void {
    if (Date.now() < StaleDataPolicy.errorShownAt + ToastHelper.getDuration()) return;
    StaleDataPolicy.errorShownAt = Date.now();
    void this.toasts.show('Loading failed.Please try again.');
  }
}
