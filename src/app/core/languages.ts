/** Codes of the shop's languages. Japanese is "jp" here. */
export const LANGUAGES = ['en', 'de', 'es', 'fr', 'it', 'jp', 'ru'] as const;
export type Language = (typeof LANGUAGES)[number];

/** Names of the languages, each in the language itself. */
export const LANGUAGE_NAMES: Record<Language, string> = {
  en: 'English',
  fr: 'Français',
  ru: 'Русский',
  de: 'Deutsch',
  es: 'Español',
  jp: '日本語',
  it: 'Italiano',
};

/** Whether the value is a language of this app. The server or the storage may contain others, or none. */
export const isLanguage = (lang: unknown): lang is Language => LANGUAGES.some((known) => known === lang);
