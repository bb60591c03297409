import { Pipe, PipeTransform } from '@angular/core';

const two = (value: number) => String(value).padStart(2, '0');

/** The day of a moment in milliseconds, in the shop's time as all its texts. */
const shopDay = (moment: number) => new Date(moment).toLocaleDateString('sv', { timeZone: 'America/Los_Angeles' });

/** A day. A format such as "D/M/Y" only serves texts, of which nothing but the day is read. */
@Pipe({ name: 'zvdate' })
export class ZvDatePipe implements PipeTransform {
  transform(value: string | number | Date | null | undefined, format?: string): string | undefined {
    if (value == null) return undefined;
    if (value instanceof Date) return fill('Y-M-D', value);
    const day = typeof value === 'number' ? shopDay(value) : value.slice(0, 10);
    // with "/" the day is read in local time
    const date = new Date(day.replaceAll('-', '/'));
    return format && !isNaN(date.getTime()) ? fill(format, date) : day;
  }
}

function fill(format: string, date: Date): string {
  return format
    .replace('Y', String(date.getFullYear()))
    .replace('M', two(date.getMonth() + 1))
    .replace('D', two(date.getDate()))
    .replace('h', '00')
    .replace('m', '00')
    .replace('s', '00');
}
