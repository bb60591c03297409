/** The rows of a list that the customer has ticked. A row that leaves the list takes its tick along. */
export class Ticks<T extends object> {
  private readonly ticked = new WeakSet<T>();

  constructor(
    private readonly list: { rows: T[] },
    /** Some rows of a list may have no box. */
    readonly canTick: (row: T) => boolean = () => true,
  ) {}

  get rows(): T[] {
    return this.list.rows.filter((row) => this.has(row));
  }

  /** Every row that has a box is ticked. */
  get all(): boolean {
    const boxes = this.list.rows.filter(this.canTick);
    return boxes.length > 0 && boxes.every((row) => this.has(row));
  }

  has(row: T): boolean {
    return this.ticked.has(row);
  }

  toggle(row: T): void {
    this.set(row, !this.has(row));
  }

  toggleAll(): void {
    const { all } = this;
    for (const row of this.list.rows) this.set(row, !all && this.canTick(row));
  }

  /** Takes the ticks off all other rows. */
  keep(isKept: (row: T) => boolean): void {
    for (const row of this.rows) this.set(row, isKept(row));
  }

  clear(): void {
    for (const row of this.list.rows) this.set(row, false);
  }

  private set(row: T, isTicked: boolean): void {
    if (isTicked) this.ticked.add(row);
    else this.ticked.delete(row);
  }
}
