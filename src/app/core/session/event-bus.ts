/** Events between pages and services, with what their handlers do. */
export enum AppEvent {
  /** Shows the home content, and reloads it if it is outdated. */
  Home_Reload,
  /** As `Home_Reload`, and opens the coupon ads again. */
  Home_Reload_1,
  /** Reloads the cart. If no line is selected, selects all. */
  Cart_Reload,
  /** No handler yet. */
  Search_Reload,
  /** Shows the bar above the tabs that invites visitors to sign in. */
  LogOut_Show,
  /** Shows the coupons for the first sign-in on this phone. */
  Login_Coupon,
  Vip_Popup,
  /** Shows an `UpdatePrompt`. */
  Version_Upgrade,
  /** Shows a `DailyCouponOffer`, if the customer has not seen it yet. */
  Customer_Coupon,
  /** Shows the advertised coupons, `HomeCouponAds`. */
  App_ShowCoupon,
  /** Status of the tasks for points. No handler yet. */
  Point_Task,
  /** Hides the tab bar while the quick view of a product is open. The data is whether it is open. */
  Product_InfoModal,
  /** Reloads the discovery page. Not sent yet. */
  Discovery_Reload,
  /** Scrolls the discovery page to the section with this number. */
  Discovery_ScrollTo,
  /** Reloads the order with this id where it is shown. Without an id, any order may have changed. */
  Order_Changed,
}

/**
 * Events that are kept until a handler is registered: at a fast start they can occur before their pages exist. Other events
 * are not needed later, because new pages load current data.
 */
const REPLAYED_EVENTS: readonly AppEvent[] = [AppEvent.Login_Coupon, AppEvent.Vip_Popup, AppEvent.Version_Upgrade];

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each event has data of its own kind
export type AppEventHandler = (data?: any) => void;

export class EventBus {
  private readonly handlers = new Map<AppEvent, Set<AppEventHandler>>();
  private readonly unhandledEvents = new Map<AppEvent, unknown>();

  /** Adds a handler, and calls it at once if `call()` has kept the event. Returns a function that removes the handler. */
  register(event: AppEvent, handler: AppEventHandler): () => void {
    const handlers = this.handlers.get(event) ?? new Set();
    this.handlers.set(event, handlers.add(handler));
    if (this.unhandledEvents.has(event)) {
      const data = this.unhandledEvents.get(event);
      this.unhandledEvents.delete(event);
      this.call(event, data);
    }
    return () => handlers.delete(handler);
  }

  /** Calls all handlers of the event. `REPLAYED_EVENTS` without a handler are kept until a handler is registered. */
  call(event: AppEvent, data?: unknown): void {
    const handlers = [...(this.handlers.get(event) ?? [])];
    if (!handlers.length && REPLAYED_EVENTS.includes(event)) this.unhandledEvents.set(event, data);
    for (const handler of handlers) {
      try {
        handler(data);
      } catch (error) {
        // run the other handlers, and leave the error to the global error handler
        setTimeout(() => {
          throw error;
        });
      }
    }
  }
}
