type PlainRecord = Record<string, unknown>;

export class ObjectUtils {
  /**
   * Copies a plain record into the target, or into a new one, and answers that. Lists and records inside are copied
   * too and replace what the target had; what the source lacks stays.
   */
  static deepCopy<T extends object>(source: T, target: object = {}): T {
    for (const [key, value] of Object.entries(source)) {
      const nested = typeof value === 'object' && value !== null;
      (target as PlainRecord)[key] = nested ? this.deepCopy(value, Array.isArray(value) ? [] : {}) : value;
    }
    return target as T;
  }
}
