const RUSSIAN = { items: 'Товары Упаковки №', tracking: 'Отслеживание Упаковки №' };
const OTHERS = { items: ' Items', tracking: ' Tracking' };

/** Head of one of several parcels. Russian has its own order of words. */
export function parcelTitle(of: keyof typeof OTHERS, number: number, lang: string): string {
  if (lang === 'ru') return RUSSIAN[of] + number;
  return 'Package '.zvtranslate() + number + OTHERS[of].zvtranslate();
}
