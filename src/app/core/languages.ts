/** Japanese is "jp" here, not "ja". */
export const LANGUAGES = ['en', 'de', 'es', 'fr', 'it', 'jp', 'ru'] as const;
export type Language = (typeof LANGUAGES)[number];

export const LANGUAGE_NAMES: Record<Language, string> = {
  en: 'English',
  fr: 'Français',
  ru: 'Русский',
  de: 'Deutsch',
  es: 'Español',
  jp: '日本語',
  it: 'Italiano',
};

/** Checks a value from the server or the storage, which may be another language, or empty. */
export const isLanguage = (lang: unknown): lang is Language => LANGUAGES.some((known) => known === lang);
