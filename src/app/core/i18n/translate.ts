import { signal } from '@angular/core';
import { escapeHtml } from '../html';
import { ClientInfo } from '../session/client-info';
import { builtInDictionaries } from './built-in-dictionaries';

export type TranslateArgument = string | number | boolean | null | undefined;

/**
 * Translates a text into the current language. The English text is the key, and is shown if there is no translation. If one
 * text has two meanings, the rarer one has a key of its own in the app dictionary, such as "Cancel (order)".
 *
 * Argument i replaces the first "{i}". An empty argument or the number 0 leaves the placeholder, so pass a count of zero as
 * "0". An argument "class::content" becomes a span of that class, for texts that are shown as HTML. A number as the first
 * argument also selects the plural form.
 */
export function translate(text: string, ...args: TranslateArgument[]): string {
  return fillPlaceholders(lookUp(text, args[0]), args, (argument) => argument);
}

/** Translates a label and adds a colon, with a space before it in French. */
export const translateLabel = (label: string, ...args: TranslateArgument[]): string =>
  translate(label, ...args) + translate(':');

/** Translates a text for display as HTML. Markup in the arguments is escaped. */
export function translateHtml(text: string, ...args: TranslateArgument[]): string {
  return fillPlaceholders(lookUp(text, args[0]), args, escapeHtml);
}

/**
 * Returns false if arguments are given, but the one for a placeholder is missing, empty or 0. The text should not be shown
 * then.
 */
export const hasAllArguments = (text: string, args: TranslateArgument[]): boolean =>
  !args.length || [...lookUp(text).matchAll(/\{(\d)\}/g)].every(([, i]) => args[Number(i)]);

/** Rises with each change of a dictionary. `translate` reads it, so that templates update, also with OnPush. */
export const dictionaryRevision = signal(0);

export const notifyDictionaryChange = (): void => dictionaryRevision.update((revision) => revision + 1);

/** Cached, because lists translate plurals in each row. */
const pluralRules: Record<string, Intl.PluralRules> = {};

/**
 * Returns the translation of a text, or the text itself if there is none. With a count, returns the plural form that fits:
 * the singular of "Reviews" has the key "Reviews (one)", and some languages also have "Reviews (few)".
 */
function lookUp(text: string, count?: TranslateArgument): string {
  dictionaryRevision();
  const { langMap: serverDictionaries, appDictionaries, lang } = ClientInfo.instance;
  // the server's texts take precedence
  const dictionaries = [serverDictionaries[lang], builtInDictionaries[lang], appDictionaries[lang]];
  // ignore inherited properties such as "constructor"
  const findText = (key: string) => dictionaries.find((texts) => texts && Object.hasOwn(texts, key))?.[key];
  const hasForms = count != null && findText(`${text} (one)`) !== undefined;
  const pluralForm =
    hasForms && findText(`${text} (${(pluralRules[lang] ??= new Intl.PluralRules(lang)).select(Number(count))})`);
  return String(pluralForm || (findText(text) ?? text));
}

/**
 * Replaces the first "{i}" by argument i, after `escape`. An empty argument or the number 0 leaves the placeholder. An
 * argument "class::content" becomes a span, whose parts are always escaped as HTML.
 */
function fillPlaceholders(text: string, args: TranslateArgument[], escape: (argument: string) => string): string {
  return args.reduce<string>((result, argument, i) => {
    if (!argument) return result;
    const [classOrText, content] = String(argument).split('::');
    const replacement =
      content === undefined
        ? escape(classOrText)
        : `<span class='${escapeHtml(classOrText)}'>${escapeHtml(content)}</span>`;
    // a function, because "$&" has a meaning in replacement texts
    return result.replace(`{${i}}`, () => replacement);
  }, text);
}
