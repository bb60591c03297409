import type { ModalController } from '../../core/overlay-controllers';
import { openSheet } from '../sheet';

/** Answers the day that the customer chose, as "2026-03-05". The calendar comes when it is first wanted. */
export async function openDateSheet(modals: ModalController, title: string, day?: string): Promise<string | undefined> {
  const { DateSheet } = await import('./date.sheet');
  return openSheet<string>(modals, DateSheet, { title, day });
}
