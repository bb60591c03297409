import type { ModalController } from '../../../core/overlay-controllers';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';

/** What a ticket may be about. 0 stands for no choice. */
export const categoryOptions = [
  { id: 0, name: 'Selected Category' },
  { id: 1, name: 'Advice' },
  { id: 2, name: 'Complaint' },
  { id: 22, name: 'Feedback' },
  { id: 3, name: 'Order' },
  { id: 17, name: 'Payment' },
  { id: 14, name: 'Products' },
  { id: 15, name: 'Shipping' },
  { id: 16, name: 'Status of package' },
];

export const categoryName = (id: number) =>
  (categoryOptions.find((option) => option.id === id) ?? categoryOptions[0]).name;

/** Answers the id that the customer chose; nothing when the sheet was closed. */
export async function chooseCategory(modals: ModalController, current: number): Promise<number | undefined> {
  const dataList = categoryOptions.map(({ name }) => name);
  const chosen = await openPickerSheet(modals, { dataList, checkedValue: categoryName(current) }, 0.65);
  return categoryOptions.find(({ name }) => name === chosen)?.id;
}
