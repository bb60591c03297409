/** Ids of the projects or videos that each customer likes, last liked first. */
export class LikedItems {
  private readonly saved = new Map<number, number[]>();

  constructor(customer: number, ids: number[]) {
    this.saved.set(customer, ids);
  }

  of(customer: number | undefined): number[] {
    return this.saved.get(customer ?? 0) ?? [];
  }

  has(customer: number | undefined, id: number): boolean {
    return this.of(customer).includes(id);
  }

  /** Returns the number of customers who like the item. */
  count(id: number): number {
    return [...this.saved.values()].filter((ids) => ids.includes(id)).length;
  }

  add(customer: number, id: number): void {
    this.saved.set(customer, [id, ...this.without(customer, id)]);
  }

  remove(customer: number, id: number): void {
    this.saved.set(customer, this.without(customer, id));
  }

  private without(customer: number, id: number): number[] {
    return this.of(customer).filter((known) => known !== id);
  }
}
