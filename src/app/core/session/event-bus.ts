/** Events between pages and services. The numbers have no meaning. */
export enum AppEvent {
  /** Shows the home content, and reloads it if it is outdated. */
  Home_Reload,
  /** Like `Home_Reload`, but the coupon ads also open again. */
  Home_Reload_1,
  Cart_Reload,
  Search_Reload,
  LogOut_Show,
  Login_Coupon,
  Vip_Popup,
  Version_Upgrade,
  Customer_Coupon,
  App_ShowCoupon,
  Point_Task,
  Product_InfoModal,
  Discovery_Reload,
  Discovery_ScrollTo,
  Order_Changed,
}

/**
 * Events that are kept until a handler is registered: at a fast start they can occur before their pages exist. Others would be
 * outdated by then, and new pages load current data anyway.
 */
const REPLAYED_EVENTS: readonly AppEvent[] = [AppEvent.Login_Coupon, AppEvent.Vip_Popup, AppEvent.Version_Upgrade];

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each event has data of its own kind
export type AppEventHandler = (data?: any) => void;

export class EventBus {
  private readonly handlers = new Map<AppEvent, Set<AppEventHandler>>();
  /** Data of the kept events that no handler has received yet. */
  private readonly unhandledEvents = new Map<AppEvent, unknown>();

  /**
   * Adds a handler. If the event was kept, calls the handler at once. Returns a function that removes it, for pages that can
   * exist more than once.
   */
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

  /** Calls all handlers of the event. Keeps the event if there are none and it is one of `REPLAYED_EVENTS`. */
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
