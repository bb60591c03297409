const POINTS_PER_USD = 500;

/** Returns a text with the points and, from one dollar on, a text with the whole dollars that they save. */
export function pointTexts(points = 0): string[] {
  // without a placeholder, because `zvtranslate(0)` would not replace it
  const texts = [`${points} ${'points'.zvtranslate()}`];
  const dollars = Math.floor(points / POINTS_PER_USD);
  if (dollars > 0) texts.push('Save ${0}'.zvtranslate(dollars));
  return texts;
}
