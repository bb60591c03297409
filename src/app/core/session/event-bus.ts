/** What pages tell each other. The number behind a name means nothing. */
export enum AppEvent {
  Home_Reload,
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
 * News that still counts when it is heard late: at a fast start nobody may listen yet. All else would be wrong when old, and
 * a page that comes later loads what is new anyway.
 */
const REPLAYED_EVENTS: readonly AppEvent[] = [AppEvent.Login_Coupon, AppEvent.Vip_Popup, AppEvent.Version_Upgrade];

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each event has data of its own kind
export type AppEventHandler = (data?: any) => void;

export class EventBus {
  private readonly handlers = new Map<AppEvent, Set<AppEventHandler>>();
  /** What waits for the first who listens. */
  private readonly unheard = new Map<AppEvent, unknown>();

  /** Adds a handler. The answer takes it away again, for pages that can exist more than once. */
  register(event: AppEvent, handler: AppEventHandler): () => void {
    const handlers = this.handlers.get(event) ?? new Set();
    this.handlers.set(event, handlers.add(handler));
    if (this.unheard.has(event)) {
      const data = this.unheard.get(event);
      this.unheard.delete(event);
      this.call(event, data);
    }
    return () => handlers.delete(handler);
  }

  call(event: AppEvent, data?: unknown): void {
    const handlers = [...(this.handlers.get(event) ?? [])];
    if (!handlers.length && REPLAYED_EVENTS.includes(event)) this.unheard.set(event, data);
    for (const handler of handlers) {
      try {
        handler(data);
      } catch (error) {
        // the others still hear, and so does whoever looks after errors
        setTimeout(() => {
          throw error;
        });
      }
    }
  }
}
