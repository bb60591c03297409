import { inject } from '@angular/core';
import { HttpError, keepQuiet } from '../core/http/http-error';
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
export type Why = 'asked' | 'in sight' | 'pulled' | 'somebody else' | 'changed';

/** How much of the shown data may be wrong until the response arrives: 0 nothing, 1 a part, 2 everything. */
const DOUBTS: Record<Why, number> = { 'in sight': 0, pulled: 0, changed: 1, 'somebody else': 2, asked: 2 };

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
export class Standing {
  private static toldAt = 0;

  private doubt = DOUBTS.asked;
  private isPulled = false;
  private readonly session = ClientInfo.instance;
  /** Session of the last request. It may have changed when the response arrives. */
  private asker = this.current;
  /** Session for which the shown data was loaded. */
  private owner?: Owner;
  private readonly toasts = inject(ToastHelper);

  /** Called when a load starts. Returns whether the page may keep its old data meanwhile. */
  ask(why: Why): boolean {
    this.asker = this.current;
    const isForeign = !!this.owner && !isFor(this.asker, this.owner);
    this.isPulled = why === 'pulled';
    this.doubt = Math.max(this.doubt, DOUBTS[isForeign ? 'somebody else' : why]);
    return why !== 'asked' && !isForeign;
  }

  came(): void {
    this.doubt = 0;
    this.owner = this.asker;
  }

  /** Call it when the data is about to be changed on another page: it must not stay if the next reload fails. */
  outdate(): void {
    this.doubt = Math.max(this.doubt, DOUBTS.changed);
  }

  /** Called when a load has failed. Returns whether the page keeps its old data and shows no error. */
  outlasts(failure: HttpError): boolean {
    keepQuiet(failure);
    if (!this.doubt && this.isPulled) this.tell();
    return !this.doubt;
  }

  /** Whether the old data must be removed, since all of it may be wrong. */
  get isOver(): boolean {
    return this.doubt === DOUBTS.asked;
  }

  private get current(): Owner {
    const { lastCustomerId: customerId, currencyId } = this.session;
    return { customerId, currencyId };
  }

  /** Shows one toast for all parts of the page that fail together. */
  private tell(): void {
    if (Date.now() < Standing.toldAt + ToastHelper.getDuration()) return;
    Standing.toldAt = Date.now();
    void this.toasts.show('Loading failed.Please try again.');
  }
}
