import { defer, EMPTY, retry, timer } from 'rxjs';
import { ClientInfo } from '../session/client-info';
import { insertNoBreakSpaces } from './no-break-spaces';
import { notifyDictionaryChange } from './translate';

/** Milliseconds until texts that did not come are asked for again. Each next time it is so much more. */
const RETRY_BACKOFF_MS = 2000;

async function read(lang: string): Promise<Record<string, string>> {
  // an update of the app brings other texts under the same name
  const answer = await fetch(`assets/i18n/own/${lang}.json`, { cache: 'no-cache' });
  if (!answer.ok) throw new Error(answer.statusText);
  return answer.json();
}

/**
 * Brings what the app itself has to say in the current language, and no shop knows. A phone has it in the app's own files; in
 * a browser it is asked for until it comes, or another language does.
 */
export function loadAppDictionary(): void {
  const { lang, appDictionaries: ownTexts } = ClientInfo.instance;
  if (ownTexts[lang]) return;
  const isMissing = () => ClientInfo.instance.lang === lang && !ownTexts[lang];
  const delay = (_: unknown, times: number) => (isMissing() ? timer(times * RETRY_BACKOFF_MS) : EMPTY);
  defer(() => read(lang))
    .pipe(retry({ delay }))
    .subscribe((texts) => {
      ownTexts[lang] = Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, insertNoBreakSpaces(text)]));
      notifyDictionaryChange();
    });
}
