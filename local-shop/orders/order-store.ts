import { type Order, placedAt } from './order';

const FIRST_ORDER_NUMBER = 26_051_001;

export class OrderStore {
  private readonly orders = new Map<string, Order>();
  private lastNumber = FIRST_ORDER_NUMBER - 1;

  constructor(past: Order[] = []) {
    for (const order of past) this.add(order);
  }

  newNumber(): string {
    return String(++this.lastNumber);
  }

  add(order: Order): void {
    this.orders.set(order.id, order);
  }

  /** Returns the order if it belongs to this customer. */
  find(id: string | number | undefined, customerId: number | undefined): Order | undefined {
    const order = this.orders.get(String(id));
    return order?.customerId === customerId ? order : undefined;
  }

  /** Returns the order of any customer. Only for tests and the shop's own use. */
  byNumber(id: string): Order | undefined {
    return this.orders.get(id);
  }

  /** Returns a customer's orders, newest first. */
  of(customerId: number | undefined): Order[] {
    return [...this.orders.values()]
      .filter((order) => order.customerId === customerId)
      .reverse()
      .sort((one, other) => Number(placedAt(other)) - Number(placedAt(one)));
  }
}
