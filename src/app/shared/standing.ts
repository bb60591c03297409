import { inject } from '@angular/core';
import { HttpError, keepQuiet } from '../core/http/http-error';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';

/**
 * Why the shop is asked for what a page shows:
 * - `asked`: the customer wants it: for the first time, something else than before, or by "Reload".
 * - `in sight`: the page has come into sight, or something beside it has come anew.
 * - `pulled`: she has pulled the page down.
 * - `somebody else`: the customer, the language or the currency is another one.
 * - `changed`: she has changed something that shows there.
 */
export type Why = 'asked' | 'in sight' | 'pulled' | 'somebody else' | 'changed';

/** How much of what stands there is in doubt, until the shop has answered: nothing, some of it, or all. */
const DOUBTS: Record<Why, number> = { 'in sight': 0, pulled: 0, changed: 1, 'somebody else': 2, asked: 2 };

type Owner = Pick<ClientInfo, 'customerId' | 'currencyId'>;

/** Amounts would get the sign of another currency. But a visitor who signs in goes on with what she sees. */
const isFor = ({ customerId, currencyId }: Owner, owner: Owner) =>
  (customerId === owner.customerId && currencyId === owner.currencyId) ||
  (customerId !== undefined && owner.customerId === undefined);

/**
 * How long something of the shop stands on a page: until it comes anew, and also when it doesn't, if the same was asked for
 * again. Then nobody hears of the failure but who has pulled the page down. Another question takes it away at once, and so does
 * another customer or currency. What she has changed, and what is asked for in another language, stays until the shop fails to
 * say how things stand now: then the page shows the failure, with a way to try again.
 */
export class Standing {
  private static toldAt = 0;

  private doubt = DOUBTS.asked;
  private isPulled = false;
  private readonly session = ClientInfo.instance;
  /** For whom the shop was asked last: a late answer is not for who has come since. */
  private asker = this.current;
  /** For whom that came which stands there. */
  private owner?: Owner;
  private readonly toasts = inject(ToastHelper);

  /** Answers whether it may stand there until the shop has answered. */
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

  /** She changes something of it on another page. */
  outdate(): void {
    this.doubt = Math.max(this.doubt, DOUBTS.changed);
  }

  /** Answers whether it stands as if nobody had asked. */
  outlasts(failure: HttpError): boolean {
    keepQuiet(failure);
    if (!this.doubt && this.isPulled) this.tell();
    return !this.doubt;
  }

  /** Nothing of it holds any longer. */
  get isOver(): boolean {
    return this.doubt === DOUBTS.asked;
  }

  private get current(): Owner {
    const { lastCustomerId: customerId, currencyId } = this.session;
    return { customerId, currencyId };
  }

  /** Once for all parts of the page that fail together. */
  private tell(): void {
    if (Date.now() < Standing.toldAt + ToastHelper.getDuration()) return;
    Standing.toldAt = Date.now();
    void this.toasts.show('Loading failed.Please try again.');
  }
}
