interface List<T> {
  rows: T[];
  /** What tells its rows apart, also when they were loaded anew. */
  keyOf?(row: T): unknown;
}

/** The rows of a list that the customer has ticked. A row that leaves the list takes its tick along. */
export class RowSelection<T extends object> {
  /** The keys of ticked rows, and the rows among which they were last seen. */
  private ticked = new Set<unknown>();
  private known: T[] = [];

  constructor(
    private readonly list: List<T>,
    /** Some rows of a list may have no box. */
    readonly isSelectable: (row: T) => boolean = () => true,
  ) {}

  get selectedRows(): T[] {
    this.follow();
    return this.list.rows.filter((row) => this.isSelected(row));
  }

  /** Every row that has a box is ticked. */
  get isAllSelected(): boolean {
    this.follow();
    const boxes = this.list.rows.filter(this.isSelectable);
    return boxes.length > 0 && boxes.every((row) => this.isSelected(row));
  }

  isSelected(row: T): boolean {
    return this.ticked.has(this.keyOf(row));
  }

  toggle(row: T): void {
    this.set(row, !this.isSelected(row));
  }

  toggleAll(): void {
    const { isAllSelected: all } = this;
    for (const row of this.list.rows) this.set(row, !all && this.isSelectable(row));
  }

  /** Takes the ticks off all other rows. */
  keepOnly(isKept: (row: T) => boolean): void {
    for (const row of this.selectedRows) this.set(row, isKept(row));
  }

  clear(): void {
    this.ticked.clear();
  }

  /** Forgets what is not in the list any more. */
  private follow(): void {
    const { rows } = this.list;
    if (rows === this.known) return;
    this.known = rows;
    const keys = rows.filter(this.isSelectable).map((row) => this.keyOf(row));
    this.ticked = new Set(keys.filter((key) => this.ticked.has(key)));
  }

  private keyOf(row: T): unknown {
    return this.list.keyOf?.(row) ?? row;
  }

  private set(row: T, isTicked: boolean): void {
    const key = this.keyOf(row);
    if (isTicked) this.ticked.add(key);
    else this.ticked.delete(key);
  }
}
