/** Fields in which null has a meaning of its own. `sort`: the list's own order. `sure`: the packing fee can't be estimated. */
export const NULLABLE_FIELDS = ['sort', 'sure'];

/**
 * Removes the fields that are null, so that callers need to handle only undefined. A response that is null as a whole stays,
 * since it can be an error, and so do the items of lists.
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
