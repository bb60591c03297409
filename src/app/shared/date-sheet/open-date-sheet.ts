import type { ModalController } from '../../core/overlay-controllers';
import { openSheet } from '../sheet';

/**
 * Opens a calendar. Returns the chosen date, such as "2026-03-05", if any.
 * @param day initially chosen date, also in this format
 * @param canClear whether the sheet has a button "Clear", which returns an empty text
 */
export async function openDateSheet(
  modals: ModalController,
  title: string,
  day?: string,
  canClear = false,
): Promise<string | undefined> {
  const { DateSheet } = await import('./date.sheet');
  return openSheet<string>(modals, DateSheet, { title, day, canClear });
}
