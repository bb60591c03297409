interface RowList<T> {
  rows: T[];
  /** Returns a key that stays the same after a reload. By default the row itself. */
  keyOf?(row: T): unknown;
}

/** The selected rows of a list. A row that leaves the list is no longer selected. */
export class RowSelection<T extends object> {
  private selectedKeys = new Set<unknown>();
  private knownRows: T[] = [];

  constructor(
    private readonly list: RowList<T>,
    readonly isSelectable: (row: T) => boolean = () => true,
  ) {}

  get selectedRows(): T[] {
    this.dropMissingRows();
    return this.list.rows.filter((row) => this.isSelected(row));
  }

  /** Whether all selectable rows are selected, and there is at least one. */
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

  /** Selects all selectable rows. If all are selected already, deselects them. */
  toggleAll(): void {
    const { isAllSelected } = this;
    for (const row of this.list.rows) this.setSelected(row, !isAllSelected && this.isSelectable(row));
  }

  /** Deselects the rows for which `isKept` is false. */
  keepOnly(isKept: (row: T) => boolean): void {
    for (const row of this.selectedRows) this.setSelected(row, isKept(row));
  }

  clear(): void {
    this.selectedKeys.clear();
  }

  /** Deselects rows that are no longer in the list or selectable. Does nothing if the list still has the same array. */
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
