import { EMPTY, map, Observable, retry, tap, timer } from 'rxjs';
import { reading, withoutErrorToast } from '../http/endpoint';
import type { HttpError } from '../http/http-error';
import type { HttpService } from '../http/http-service';
import { ClientInfo } from '../session/client-info';
import { loadAppDictionary } from './app-dictionary';
import { builtInDictionaries, type Dictionary } from './built-in-dictionaries';
import { insertNoBreakSpaces } from './no-break-spaces';
import { notifyDictionaryChange } from './translate';

const isRecord = (value: unknown): value is Dictionary =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Milliseconds until texts that did not come are asked for again. Each next time it is so much more. */
const RETRY_BACKOFF_MS = 5000;

/** Without the shop's texts most of the app is in English: they are asked for until they come, or another language does. */
function request(http: HttpService, lang: string): Observable<unknown> {
  const info = ClientInfo.instance;
  const isMissing = () => info.lang === lang && info.langMap[lang] === builtInDictionaries[lang];
  const delay = ({ outcome }: HttpError, times: number) =>
    outcome !== 'refused' && isMissing() ? timer(times * RETRY_BACKOFF_MS) : EMPTY;
  return http.get(withoutErrorToast(reading`assets/i18n/${lang}.json`)).pipe(retry({ delay }), map(set));
}

/** The texts as they are printed. */
function set(texts: unknown): unknown {
  if (typeof texts === 'string') return insertNoBreakSpaces(texts);
  return isRecord(texts) ? Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, set(text)])) : texts;
}

/** Each language can be styled apart, and hyphenation needs to know it. */
export function setDocumentLanguage(lang: string): void {
  document.body.className = [...document.body.classList]
    .filter((name) => !(name in ClientInfo.instance.langMap))
    .join(' ');
  document.body.classList.add(lang);
  document.documentElement.lang = lang === 'jp' ? 'ja' : lang;
}

function keep(lang: string, texts: Dictionary): void {
  ClientInfo.instance.langMap[lang] = texts;
  notifyDictionaryChange();
}

/** Puts the server's dictionary of the current language in place of what is there, when it is a complete one. */
export function replaceDictionary(http: HttpService): Observable<unknown> {
  const { lang } = ClientInfo.instance;
  return request(http, lang).pipe(
    tap((answer) => {
      if (isRecord(answer) && answer['Language']) keep(lang, answer);
    }),
  );
}

/** Merges the server's dictionary of the current language into what is there. A failure changes nothing. */
export function loadLanguageDictionary(http: HttpService): void {
  const { lang, langMap } = ClientInfo.instance;
  setDocumentLanguage(lang);
  loadAppDictionary();
  request(http, lang).subscribe((answer) => {
    if (!isRecord(answer)) return;
    const { Language: further, ...entries } = answer;
    keep(lang, {
      ...langMap[lang],
      ...entries,
      ...(isRecord(further) ? further : 'Language' in answer ? { Language: further } : {}),
    });
  });
}
