import type { ModalController } from '../../../core/overlay-controllers';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';

/** What a ticket may be about. */
const CATEGORIES = [
  { id: 1, name: 'Advice' },
  { id: 2, name: 'Complaint' },
  { id: 22, name: 'Feedback' },
  { id: 3, name: 'Order' },
  { id: 17, name: 'Payment' },
  { id: 14, name: 'Products' },
  { id: 15, name: 'Shipping' },
  { id: 16, name: 'Status of package' },
];

export const categoryName = (id: number, none = ''): string =>
  CATEGORIES.find((known) => known.id === id)?.name ?? none;

/**
 * Answers the id that the customer chose, 0 for none of them; nothing when the sheet was closed.
 * @param none what no choice is called
 */
export async function chooseCategory(
  modals: ModalController,
  current: number,
  none: string,
): Promise<number | undefined> {
  const dataList = [none, ...CATEGORIES.map(({ name }) => name)];
  const chosen = await openPickerSheet(modals, { dataList, checkedValue: categoryName(current, none) }, 0.65);
  return chosen === none ? 0 : CATEGORIES.find(({ name }) => name === chosen)?.id;
}
