import { Pipe, PipeTransform } from '@angular/core';

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Returns the date in the shop's time zone ("PT" in the templates), in the Swedish format "2026-03-05". */
const toShopDate = (timestamp: number) =>
  new Date(timestamp).toLocaleDateString('sv', { timeZone: 'America/Los_Angeles' });

@Pipe({ name: 'zvdate' })
export class ZvDatePipe implements PipeTransform {
  /**
   * Returns the date without its time of day, as "2026-03-05" or in a format such as "D/M/Y". Converts a number of
   * milliseconds to the shop's time zone. Ignores the format for a `Date`.
   */
  transform(value: string | number | Date | null | undefined, format?: string): string | undefined {
    if (value == null) return undefined;
    if (value instanceof Date) return formatDate('Y-M-D', value);
    const day = typeof value === 'number' ? toShopDate(value) : value.slice(0, 10);
    // with "-" the date would be parsed as UTC, but `formatDate()` reads it in local time
    const date = new Date(day.replaceAll('-', '/'));
    return format && !isNaN(date.getTime()) ? formatDate(format, date) : day;
  }
}

/** Fills in a format such as "Y-M-D h:m:s". The time of day is always 00:00:00. */
function formatDate(format: string, date: Date): string {
  return format
    .replace('Y', String(date.getFullYear()))
    .replace('M', twoDigits(date.getMonth() + 1))
    .replace('D', twoDigits(date.getDate()))
    .replace('h', '00')
    .replace('m', '00')
    .replace('s', '00');
}
