import { defer, EMPTY, retry, timer } from 'rxjs';
import { ClientInfo } from '../session/client-info';
import { insertNoBreakSpaces } from './no-break-spaces';
import { notifyDictionaryChange } from './translate';

/** The delay grows by this much with each retry. */
const RETRY_BACKOFF_MS = 2000;

/** Throws an error if the file can't be loaded. */
async function readAppDictionaryFile(lang: string): Promise<Record<string, string>> {
  // an update of the app changes the texts, but not the file name
  const response = await fetch(`assets/i18n/own/${lang}.json`, { cache: 'no-cache' });
  if (!response.ok) throw new Error(response.statusText);
  return response.json();
}

/**
 * Loads the texts of the current language that the server's dictionaries don't have, unless they are loaded. In a browser
 * this can fail. Then it is retried until it succeeds or the language changes.
 */
export function loadAppDictionary(): void {
  const { lang, appDictionaries: dictionaries } = ClientInfo.instance;
  if (dictionaries[lang]) return;
  const isMissing = () => ClientInfo.instance.lang === lang && !dictionaries[lang];
  const delay = (_: unknown, attempt: number) => (isMissing() ? timer(attempt * RETRY_BACKOFF_MS) : EMPTY);
  defer(() => readAppDictionaryFile(lang))
    .pipe(retry({ delay }))
    .subscribe((texts) => {
      dictionaries[lang] = Object.fromEntries(
        Object.entries(texts).map(([key, text]) => [key, insertNoBreakSpaces(text)]),
      );
      notifyDictionaryChange();
    });
}
