import { signal } from '@angular/core';
import { escapeHtml } from '../html';
import { ClientInfo } from '../session/client-info';
import { builtInDictionaries } from './built-in-dictionaries';

export type TranslateArgument = string | number | boolean | null | undefined;

/**
 * The text in the current language: the English text is the key, and what the dictionary lacks shows in English. Where
 * one text has two meanings, the app's own dictionaries know the rarer one by a key that names it.
 * Argument i replaces the first "{i}"; one that is empty or 0 leaves its placeholder, so a count of zero comes as "0".
 * An argument "class::content" becomes a span of that class, for texts that are shown as HTML.
 * A first argument that is a number also chooses the form of the text, see `lookUp`.
 */
export function translate(text: string, ...args: TranslateArgument[]): string {
  return fill(lookUp(text, args[0]), args, (argument) => argument);
}

/** The name of what follows it, with a colon as the language writes one. */
export const translateLabel = (label: string, ...args: TranslateArgument[]): string =>
  translate(label, ...args) + translate(':');

/** As `translate`, for a result that is shown as HTML: whatever the arguments hold, they stay text. */
export function translateHtml(text: string, ...args: TranslateArgument[]): string {
  return fill(lookUp(text, args[0]), args, escapeHtml);
}

/** Whether a text that is given its figures has them all: on a screen, a sentence without one says nothing. */
export const hasAllArguments = (text: string, args: TranslateArgument[]): boolean =>
  !args.length || [...lookUp(text).matchAll(/\{(\d)\}/g)].every(([, i]) => args[Number(i)]);

/** How often texts have come. Whatever shows one has read it, and so looks again, even where only new data count. */
export const dictionaryRevision = signal(0);

/** To be called when a dictionary has changed. */
export const notifyDictionaryChange = (): void => dictionaryRevision.update((times) => times + 1);

/** Made once for each language: a list asks them for each of its rows. */
const plurals: Record<string, Intl.PluralRules> = {};

/** A text that reads otherwise beside a 1 has that form under "Reviews (one)"; some languages also know "(few)". */
function lookUp(text: string, count?: TranslateArgument): string {
  dictionaryRevision();
  const { langMap, appDictionaries: ownTexts, lang } = ClientInfo.instance;
  // the shop's word goes first
  const dictionaries = [langMap[lang], builtInDictionaries[lang], ownTexts[lang]];
  // a text such as "constructor" is no entry
  const known = (key: string) => dictionaries.find((texts) => texts && Object.hasOwn(texts, key))?.[key];
  const hasForms = count != null && known(`${text} (one)`) !== undefined;
  const form = hasForms && known(`${text} (${(plurals[lang] ??= new Intl.PluralRules(lang)).select(Number(count))})`);
  return String(form || (known(text) ?? text));
}

function fill(text: string, args: TranslateArgument[], plain: (argument: string) => string): string {
  return args.reduce<string>((result, argument, i) => {
    if (!argument) return result;
    const [first, content] = String(argument).split('::');
    const replacement =
      content === undefined ? plain(first) : `<span class='${escapeHtml(first)}'>${escapeHtml(content)}</span>`;
    // a function, because a replacement text may hold "$&"
    return result.replace(`{${i}}`, () => replacement);
  }, text);
}
