import { translate } from './i18n/translate';

const ANNOUNCEMENT_LIFETIME_MS = 5000;

/** Exists from the start, because screen readers only read changes of a region that they know. */
const liveRegion = document.createElement('div');
liveRegion.className = 'zv-told';
liveRegion.role = 'status';
liveRegion.ariaAtomic = 'false';
document.body.append(liveRegion);

/** Translates a message and lets screen readers read it out. Not needed for toasts, which are read anyway. */
export function announce(message: string): void {
  const paragraph = document.createElement('p');
  paragraph.textContent = translate(message);
  liveRegion.append(paragraph);
  setTimeout(() => paragraph.remove(), ANNOUNCEMENT_LIFETIME_MS);
}
