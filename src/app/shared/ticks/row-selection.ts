interface RowList<T> {
  rows: T[];
  /** What tells its rows apart, also when they were loaded anew. */
  keyOf?(row: T): unknown;
}

/** The rows of a list that the customer has ticked. A row that leaves the list takes its tick along. */
export class RowSelection<T extends object> {
  /** The keys of ticked rows, and the rows among which they were last seen. */
  private selectedKeys = new Set<unknown>();
  private knownRows: T[] = [];

  constructor(
    private readonly list: RowList<T>,
    /** Some rows of a list may have no box. */
    readonly isSelectable: (row: T) => boolean = () => true,
  ) {}

  get selectedRows(): T[] {
    this.dropMissingRows();
    return this.list.rows.filter((row) => this.isSelected(row));
  }

  /** Every row that has a box is ticked. */
  get isAllSelected(): boolean {
    this.dropMissingRows();
    const selectableRows = this.list.rows.filter(this.isSelectable);
    return selectableRows.length > 0 && selectableRows.every((row) => this.isSelected(row));
  }

  isSelected(row: T): boolean {
    return this.selectedKeys.has(this.keyOf(row));
  }

  toggle(row: T): void {
    this.setSelected(row, !this.isSelected(row));
  }

  toggleAll(): void {
    const { isAllSelected } = this;
    for (const row of this.list.rows) this.setSelected(row, !isAllSelected && this.isSelectable(row));
  }

  /** Takes the ticks off all other rows. */
  keepOnly(isKept: (row: T) => boolean): void {
    for (const row of this.selectedRows) this.setSelected(row, isKept(row));
  }

  clear(): void {
    this.selectedKeys.clear();
  }

  /** Forgets what is not in the list any more. */
  private dropMissingRows(): void {
    const { rows } = this.list;
    if (rows === this.knownRows) return;
    this.knownRows = rows;
    const keys = rows.filter(this.isSelectable).map((row) => this.keyOf(row));
    this.selectedKeys = new Set(keys.filter((key) => this.selectedKeys.has(key)));
  }

  private keyOf(row: T): unknown {
    return this.list.keyOf?.(row) ?? row;
  }

  private setSelected(row: T, isSelected: boolean): void {
    const key = this.keyOf(row);
    if (isSelected) this.selectedKeys.add(key);
    else this.selectedKeys.delete(key);
  }
}
