/**
 * Where null says something else than a field that was left out: the order of a list is the list's own, and nobody is sure of
 * the price of a repacking.
 */
export const NULLABLE_FIELDS = ['sort', 'sure'];

/**
 * The shop says null of what it doesn't have: here such a field is absent, as one that was left out. An answer that is null
 * as a whole stays so, since an empty answer is a sign or a failure, and so does an item of a list, which keeps its places.
 */
export function withoutNulls<T>(answer: T): T {
  if (typeof answer === 'object' && answer !== null) {
    for (const [key, value] of Object.entries(answer)) {
      if (value === null && !Array.isArray(answer) && !NULLABLE_FIELDS.includes(key))
        delete (answer as Record<string, unknown>)[key];
      else withoutNulls(value);
    }
  }
  return answer;
}
