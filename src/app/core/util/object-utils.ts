type PlainRecord = Record<string, unknown>;

export class ObjectUtils {
  /**
   * Copies the fields of a plain record, with nested lists and records, into `target`, and returns it. Other fields of
   * `target` stay.
   */
  static deepCopy<T extends object>(source: T, target: object = {}): T {
    for (const [key, value] of Object.entries(source)) {
      const nested = typeof value === 'object' && value !== null;
      (target as PlainRecord)[key] = nested ? this.deepCopy(value, Array.isArray(value) ? [] : {}) : value;
    }
    return target as T;
  }
}
