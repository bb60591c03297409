import { Injectable } from '@angular/core';
import { ClientInfo } from '../../core/session/client-info';

/**
 * The cart lines that the customer wants to order. The session stores their ids for the rest of the app. Each change stores a
 * new array, so that the list of lines notices it.
 */
@Injectable({ providedIn: 'root' })
export class CartSelection {
  private readonly session = ClientInfo.instance;
  /** Whether `checkedItemIds` of the session is valid. If not, all lines are selected. */
  private hasSelection = false;
  /** Ids of all lines at the last `syncWithCart()`. Reset after a sign-in, which gives the lines new ids. */
  private knownLineIds?: number[];

  /** Ids of the selected lines. Undefined stands for all lines. */
  get ids(): number[] | undefined {
    return this.hasSelection ? this.session.checkedItemIds : undefined;
  }

  /**
   * Deselects lines that are no longer in the cart, and selects those added since the last call. If `ids` is undefined,
   * selects all lines.
   * @param lineIds ids of all lines in the cart
   */
  syncWithCart(lineIds: number[]): void {
    const { ids, knownLineIds } = this;
    const isNew = (id: number) => !!knownLineIds && !knownLineIds.includes(id);
    this.session.checkedItemIds = ids ? lineIds.filter((id) => ids.includes(id) || isNew(id)) : [...lineIds];
    this.hasSelection = true;
    this.knownLineIds = lineIds;
  }

  /** Selects or deselects a line. Does nothing while `ids` is undefined. */
  toggle(lineId: number): void {
    const { ids } = this;
    if (ids) this.session.checkedItemIds = ids.includes(lineId) ? ids.filter((id) => id !== lineId) : [...ids, lineId];
  }

  /** Selects all lines of the last `syncWithCart()`, or none. */
  setAllSelected(isSelected: boolean): void {
    this.session.checkedItemIds = isSelected ? [...(this.knownLineIds ?? [])] : [];
  }

  hasAll(lineIds: number[]): boolean {
    return lineIds.every((id) => this.ids?.includes(id) ?? true);
  }

  /** Selects all lines, including those that the next load finds in the cart. */
  selectAll(): void {
    this.hasSelection = false;
    this.knownLineIds = undefined;
  }

  /**
   * After a sign-in, selects the same lines as before, which may have new ids now. If the visitor had selected all of them,
   * also selects those that the customer had saved earlier.
   * @param selectedBefore only on the way to the checkout, which orders nothing else: the old ids, used if the server has sent
   * no new ones
   */
  adoptVisitorSelection(selectedBefore?: number[]): void {
    const { visitorCheckedCartIds } = this.session;
    this.session.visitorCheckedCartIds = undefined;
    const adopted = visitorCheckedCartIds?.length ? visitorCheckedCartIds : selectedBefore;
    if (!adopted?.length) return;
    const hadSelectedAll = adopted.length >= (this.knownLineIds?.length ?? 0);
    if (hadSelectedAll && !selectedBefore) return this.selectAll();
    this.session.checkedItemIds = [...adopted];
    this.hasSelection = true;
    this.knownLineIds = undefined;
  }
}
