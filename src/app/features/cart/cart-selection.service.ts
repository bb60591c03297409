import { Injectable } from '@angular/core';
import { ClientInfo } from '../../core/session/client-info';

/**
 * Which lines the customer wants to order. The session holds the list, since adding to the cart, signing in and the checkout
 * use it too. It is replaced and never changed here, so whoever keeps one has a copy.
 */
@Injectable({ providedIn: 'root' })
export class CartSelection {
  private readonly info = ClientInfo.instance;
  /** The list is the customer's choice; else all lines are ticked. */
  private isChosen = false;
  /** The lines of the cart when the list was last matched with them; after a sign-in they have new ids. */
  private known?: number[];

  /** Absent for all lines. */
  get ids(): number[] | undefined {
    return this.isChosen ? this.info.checkedItemIds : undefined;
  }

  /** Drops the ticks of lines that have gone, and ticks those that have come since the last time. */
  syncWithCart(lines: number[]): void {
    const { ids, known } = this;
    const isNew = (id: number) => !!known && !known.includes(id);
    this.info.checkedItemIds = ids ? lines.filter((id) => ids.includes(id) || isNew(id)) : [...lines];
    this.isChosen = true;
    this.known = lines;
  }

  toggle(line: number): void {
    const { ids } = this;
    if (ids) this.info.checkedItemIds = ids.includes(line) ? ids.filter((id) => id !== line) : [...ids, line];
  }

  toggleAll(on: boolean): void {
    this.info.checkedItemIds = on ? [...(this.known ?? [])] : [];
  }

  hasAll(lines: number[]): boolean {
    return lines.every((id) => this.ids?.includes(id) ?? true);
  }

  /** All lines are ticked from now on. */
  selectAll(): void {
    this.isChosen = false;
    this.known = undefined;
  }

  /** Takes up, once, what a visitor had ticked before signing in; `before` counts when the shop didn't say. */
  adoptVisitorSelection(before?: number[]): void {
    const { visitorCheckedCartIds } = this.info;
    this.info.visitorCheckedCartIds = undefined;
    const carried = visitorCheckedCartIds?.length ? visitorCheckedCartIds : before;
    if (!carried?.length) return;
    this.info.checkedItemIds = [...carried];
    this.isChosen = true;
    this.known = undefined;
  }
}
