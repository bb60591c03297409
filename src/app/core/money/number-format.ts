export class NumberFormat {
  /** Inserts thousands separators: "-1234567.891" becomes "-1,234,567.891". */
  static format(text: string): string {
    const [whole] = text.split('.');
    return whole.replace(/\B(?=(\d{3})+$)/g, ',') + text.slice(whole.length);
  }
}
