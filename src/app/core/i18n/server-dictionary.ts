import { EMPTY, map, Observable, retry, tap, timer } from 'rxjs';
import { readEndpoint, withoutErrorToast } from '../http/endpoint';
import type { HttpError } from '../http/http-error';
import type { HttpService } from '../http/http-service';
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
export function setDocumentLanguage(lang: string): void {
  document.body.className = [...document.body.classList]
    .filter((name) => !(name in ClientInfo.instance.langMap))
    .join(' ');
  document.body.classList.add(lang);
  document.documentElement.lang = lang === 'jp' ? 'ja' : lang;
}

function setDictionary(lang: string, texts: Dictionary): void {
  ClientInfo.instance.langMap[lang] = texts;
  notifyDictionaryChange();
}

/**
 * Returns a request that replaces the dictionary of the current language by the server's. Ignores an incomplete dictionary,
 * which lacks the entry "Language".
 */
export function replaceDictionary(http: HttpService): Observable<unknown> {
  const { lang } = ClientInfo.instance;
  return fetchServerDictionary(http, lang).pipe(
    tap((response) => {
      if (isRecord(response) && response['Language']) setDictionary(lang, response);
    }),
  );
}

/**
 * Loads the server's dictionary of the current language and adds its texts to the present ones. Retries after an error. Also
 * sets the language of the document, and loads the texts that only the app has.
 */
export function loadLanguageDictionary(http: HttpService): void {
  const { lang, langMap } = ClientInfo.instance;
  setDocumentLanguage(lang);
  loadAppDictionary();
  fetchServerDictionary(http, lang).subscribe((response) => {
    if (!isRecord(response)) return;
    // "Language" is either a text or a record with further texts
    const { Language: nestedEntries, ...entries } = response;
    setDictionary(lang, {
      ...langMap[lang],
      ...entries,
      ...(isRecord(nestedEntries) ? nestedEntries : 'Language' in response ? { Language: nestedEntries } : {}),
    });
  });
}
