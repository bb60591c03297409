import type { ModalController } from '../../../core/overlay-controllers';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';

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

/** Returns the English name, or `noneLabel` for id 0. */
export const categoryName = (id: number, noneLabel = ''): string =>
  CATEGORIES.find((category) => category.id === id)?.name ?? noneLabel;

/**
 * Lets the customer select a category. Returns its id, 0 for no category, or undefined if the sheet was closed.
 * @param noneLabel label of the option without a category
 */
export async function selectCategory(
  modals: ModalController,
  current: number,
  noneLabel: string,
): Promise<number | undefined> {
  const dataList = [noneLabel, ...CATEGORIES.map(({ name }) => name)];
  const selected = await openPickerSheet(
    modals,
    { dataList, checkedValue: categoryName(current, noneLabel) },
    /* height */ 0.65,
  );
  return selected === noneLabel ? 0 : CATEGORIES.find(({ name }) => name === selected)?.id;
}
