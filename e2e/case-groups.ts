/** The NAME of `npm test -- NAME`. */
const nameFilter = process.env['ZV_ONLY'];
const isSelected = (name: string) => !!nameFilter && new RegExp(nameFilter, 'i').test(name);

/**
 * Returns the groups of a table of test cases. Each group is one test, whose cases share one start of the app. If
 * `npm test -- NAME` selects single cases, the group keeps only those and the cases that they depend on, and its title names
 * the selected ones.
 */
export function caseGroups<T>(
  table: Record<string, Record<string, T>>,
  /** Whether a case can run without the one before it. */
  isIndependent: (row: T) => boolean = () => true,
): [group: string, rows: [name: string, row: T][], title: string][] {
  return Object.entries(table).map(([group, cases]) => {
    const rows = Object.entries(cases);
    const selected = rows.filter(([name]) => isSelected(name));
    if (!selected.length || isSelected(group)) return [group, rows, group];
    const needed = new Set(selected);
    for (let i = rows.length - 1; i > 0; i--)
      if (needed.has(rows[i]) && !isIndependent(rows[i][1])) needed.add(rows[i - 1]);
    return [group, rows.filter((row) => needed.has(row)), selected.map(([name]) => name).join(', ')];
  });
}
