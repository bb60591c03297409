import { EMPTY, map, Observable, retry, timer } from 'rxjs';
import { readEndpoint, withoutErrorToast } from '../http/endpoint';
import type { HttpError } from '../http/http-error';
import type { HttpService } from '../http/http-service';
import { LANGUAGES } from '../languages';
import { ClientInfo } from '../session/client-info';
import { loadAppDictionary } from './app-dictionary';
import { builtInDictionaries, type Dictionary } from './built-in-dictionaries';
import { insertNoBreakSpaces } from './no-break-spaces';
import { notifyDictionaryChange } from './translate';

const isRecord = (value: unknown): value is Dictionary =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The delay grows by this much with each retry. */
const RETRY_BACKOFF_MS = 5000;

/**
 * Loads the server's dictionary of a language, with no-break spaces. Retries after an error, but completes without a value if
 * the server refuses the request or the dictionary is no longer needed.
 */
function fetchServerDictionary(http: HttpService, lang: string): Observable<unknown> {
  const info = ClientInfo.instance;
  const isStillNeeded = () => info.lang === lang && info.langMap[lang] === builtInDictionaries[lang];
  // retry, since most texts stay English without this dictionary
  const delay = ({ outcome }: HttpError, attempt: number) =>
    outcome !== 'refused' && isStillNeeded() ? timer(attempt * RETRY_BACKOFF_MS) : EMPTY;
  return http
    .get(withoutErrorToast(readEndpoint`assets/i18n/${lang}.json`))
    .pipe(retry({ delay }), map(withNoBreakSpaces));
}

/** Returns a copy of the dictionary with `insertNoBreakSpaces()` applied to all texts. */
function withNoBreakSpaces(texts: unknown): unknown {
  if (typeof texts === 'string') return insertNoBreakSpaces(texts);
  return isRecord(texts)
    ? Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, withNoBreakSpaces(text)]))
    : texts;
}

/** Sets the document's `lang` attribute, which hyphenation needs, and the CSS class of the body for the language. */
function setDocumentLanguage(lang: string): void {
  document.body.classList.remove(...LANGUAGES);
  document.body.classList.add(lang);
  document.documentElement.lang = lang === 'jp' ? 'ja' : lang;
}

/**
 * Loads the server's dictionary of the current language, and the texts that only the app has. Also sets the language of the
 * document.
 * @param combine returns the new dictionary, or undefined to keep the present one
 */
function loadDictionary(
  http: HttpService,
  combine: (response: Dictionary, present: Dictionary) => Dictionary | undefined,
): void {
  const { lang, langMap } = ClientInfo.instance;
  setDocumentLanguage(lang);
  loadAppDictionary();
  fetchServerDictionary(http, lang).subscribe((response) => {
    const texts = isRecord(response) && combine(response, langMap[lang]);
    if (!texts) return;
    langMap[lang] = texts;
    notifyDictionaryChange();
  });
}

/** Replaces the dictionary by the server's, unless that is incomplete: then it lacks the entry "Language". */
export const replaceDictionary = (http: HttpService): void =>
  loadDictionary(http, (response) => (response['Language'] ? response : undefined));

/** Adds the server's texts to the present dictionary. "Language" is either a text or a record with further texts. */
export const loadLanguageDictionary = (http: HttpService): void =>
  loadDictionary(http, (response, present) => {
    const { Language: nested } = response;
    return { ...present, ...response, ...(isRecord(nested) && { Language: present['Language'], ...nested }) };
  });
