import { defer, EMPTY, retry, timer } from 'rxjs';
import { ClientInfo } from '../session/client-info';
import { insertNoBreakSpaces } from './no-break-spaces';
import { notifyDictionaryChange } from './translate';

/** The delay grows by this much with each retry. */
const RETRY_BACKOFF_MS = 2000;

/** Returns the texts that only the app has. Throws an error if their file can't be loaded. */
async function readAppDictionaryFile(lang: string): Promise<Record<string, string>> {
  // an old file may be cached: updates of the app don't change its name
  const response = await fetch(`assets/i18n/own/${lang}.json`, { cache: 'no-cache' });
  if (!response.ok) throw new Error(response.statusText);
  return response.json();
}

/**
 * Loads the texts of the current language that the server's dictionary lacks, from a file of the app, unless already loaded.
 * Retries after an error.
 */
export function loadAppDictionary(): void {
  const { lang, appDictionaries: dictionaries } = ClientInfo.instance;
  if (dictionaries[lang]) return;
  // in a browser, loading can fail
  const isStillNeeded = () => ClientInfo.instance.lang === lang && !dictionaries[lang];
  const delay = (_: unknown, attempt: number) => (isStillNeeded() ? timer(attempt * RETRY_BACKOFF_MS) : EMPTY);
  defer(() => readAppDictionaryFile(lang))
    .pipe(retry({ delay }))
    .subscribe((texts) => {
      dictionaries[lang] = Object.fromEntries(
        Object.entries(texts).map(([key, text]) => [key, insertNoBreakSpaces(text)]),
      );
      notifyDictionaryChange();
    });
}
