/** Codes of the shop's languages. Japanese is "jp" here. */
export const LANGUAGES = ['en', 'de', 'es', 'fr', 'it', 'jp', 'ru'] as const;
export type Language = (typeof LANGUAGES)[number];
