/**
 * Fields in which null has a meaning. `isSelected`: products of both storefronts. `sort`: the list's own order. `sure`: the
 * packing fee can't be estimated.
 */
export const NULLABLE_FIELDS = ['isSelected', 'sort', 'sure'];

/**
 * Removes fields that are null, at any depth, so that callers only handle undefined. Changes the response itself. Keeps
 * `NULLABLE_FIELDS`, null items of lists, and a response that is itself null, which may be an error.
 */
export function withoutNulls<T>(response: T): T {
  if (typeof response === 'object' && response !== null) {
    for (const [key, value] of Object.entries(response)) {
      if (value === null && !Array.isArray(response) && !NULLABLE_FIELDS.includes(key))
        delete (response as Record<string, unknown>)[key];
      else withoutNulls(value);
    }
  }
  return response;
}
