/** So many points are worth a dollar. */
const POINTS_PER_USD = 500;

/** The balance, and in whole dollars what it saves. */
export function pointTexts(points = 0): string[] {
  // as a text, since an argument of 0 would leave its placeholder
  const texts = [`${points} ${'points'.zvtranslate()}`];
  const dollars = Math.floor(points / POINTS_PER_USD);
  if (dollars > 0) texts.push('Save ${0}'.zvtranslate(dollars));
  return texts;
}
