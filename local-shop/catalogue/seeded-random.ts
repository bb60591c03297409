/** Returns a number from 0 to 1 that depends only on the text, so that the catalogue is the same at each start. */
export function seededRandom(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507);
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

export const pick = <T>(choices: readonly T[], text: string): T =>
  choices[Math.floor(seededRandom(text) * choices.length)];

/** Returns the choices in an order that depends on the text. */
export const shuffle = <T>(choices: readonly T[], text: string): T[] =>
  choices
    .map((choice, i) => ({ choice, place: seededRandom(`${text} ${i}`) }))
    .sort((a, b) => a.place - b.place)
    .map(({ choice }) => choice);
