/** What `npm test -- NAME` asks for. */
const asked = process.env['ZV_ONLY'];
const isAsked = (name: string) => !!asked && new RegExp(asked, 'i').test(name);

/**
 * A table whose rows share one start of the app, group by group. Where some rows are asked for by their names, only those are
 * left, with what leads to them, and the title names them.
 */
export function caseGroups<T>(
  table: Record<string, Record<string, T>>,
  /** Others go on where the row before them has ended. */
  beginsAnew: (row: T) => boolean = () => true,
): [group: string, rows: [name: string, row: T][], title: string][] {
  return Object.entries(table).map(([group, all]) => {
    const rows = Object.entries(all);
    const found = rows.filter(([name]) => isAsked(name));
    if (!found.length || isAsked(group)) return [group, rows, group];
    const wanted = new Set(found);
    for (let i = rows.length - 1; i > 0; i--)
      if (wanted.has(rows[i]) && !beginsAnew(rows[i][1])) wanted.add(rows[i - 1]);
    return [group, rows.filter((row) => wanted.has(row)), found.map(([name]) => name).join(', ')];
  });
}
