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

/** The server or the storage may contain other languages, or none. */
export const isLanguage = (lang: unknown): lang is Language => LANGUAGES.some((known) => known === lang);
