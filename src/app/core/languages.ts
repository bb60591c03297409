/** Codes of the shop's languages. Japanese is "jp" here. */
export const LANGUAGES = ['en', 'de', 'es', 'fr', 'it', 'jp', 'ru'] as const;
export type Language = (typeof LANGUAGES)[number];

/** Each in its own words, so that everybody finds theirs. */
export const LANGUAGE_NAMES: Record<Language, string> = {
  en: 'English',
  fr: 'Français',
  ru: 'Русский',
  de: 'Deutsch',
  es: 'Español',
  jp: '日本語',
  it: 'Italiano',
};

/** What the shop or the phone's store names may be none, or one that this app doesn't speak. */
export const isLanguage = (lang: unknown): lang is Language => LANGUAGES.some((known) => known === lang);
