import { translate } from './i18n/translate';

/** Milliseconds for which it can be found where it was said. */
const ANNOUNCEMENT_LIFETIME_MS = 5000;

/** A screen reader speaks what changes in a place that it knows: this one is there from the start. */
const place = document.createElement('div');
place.className = 'zv-told';
place.role = 'status';
place.ariaAtomic = 'false';
document.body.append(place);

/** Says something to whoever can't see it. Translated here, as by `ToastHelper`, which is heard by itself. */
export function announce(message: string): void {
  const line = document.createElement('p');
  line.textContent = translate(message);
  place.append(line);
  setTimeout(() => line.remove(), ANNOUNCEMENT_LIFETIME_MS);
}
