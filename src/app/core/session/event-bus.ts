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
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each event has data of its own kind
export type AppEventHandler = (data?: any) => void;

export class EventBus {
  private readonly handlers = new Map<AppEvent, Set<AppEventHandler>>();

  /** Adds a handler. The answer takes it away again, for pages that can exist more than once. */
  register(event: AppEvent, handler: AppEventHandler): () => void {
    const handlers = this.handlers.get(event) ?? new Set();
    this.handlers.set(event, handlers.add(handler));
    return () => handlers.delete(handler);
  }

  call(event: AppEvent, data?: unknown): void {
    for (const handler of [...(this.handlers.get(event) ?? [])]) {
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
