import { NamedChoice, SearchCond } from '../../../../core/search/search-cond';
import { ClientInfo } from '../../../../core/session/client-info';

/** A filter that can be taken away again above the list. */
export interface RemovableFilter {
  /** HTML. */
  label: string;
  remove(): void;
}

/** The filters of the query that have a chip. Removing one changes the query and leaves running it to the list. */
export function removableFilters(query: SearchCond): RemovableFilter[] {
  const chips = <T>(list: T[] | undefined, label: (entry: T) => string, remove: (entry: T) => void) =>
    (list ?? []).map((entry) => ({ label: label(entry), remove: () => remove(entry) }));
  const name = ({ name }: NamedChoice) => name;
  return [
    ...chips(query.productType === 1 ? ['Zorvani'] : [], String, () => leaveMainShop(query)),
    ...chips(query.propertyValueObjs, name, (value) =>
      removeValue(query, value, 'propertyValueObjs', 'propertyValues'),
    ),
    ...chips(query.propertyValueGroupObjs, name, (group) =>
      removeValue(query, group, 'propertyValueGroupObjs', 'propertyValueGroups'),
    ),
    ...chips(query.propertyOfferObjs, name, (offer) => removeOffer(query, offer)),
    ...chips(query.supplierId && query.supplierListName, String, (supplier) => removeSupplier(query, supplier)),
    ...chips(priceRange(query), String, () => Object.assign(query, { minprice: null, maxprice: null })),
  ];
}

function leaveMainShop(query: SearchCond): void {
  Object.assign(query, { productType: 0, isSelected: null });
}

type Chosen = NamedChoice & { pvId?: number };

function removeValue(
  query: SearchCond,
  chip: Chosen,
  chips: 'propertyValueObjs' | 'propertyValueGroupObjs',
  values: 'propertyValues' | 'propertyValueGroups',
): void {
  Object.assign(query, { finishedTypeId: null });
  query[chips] = query[chips]!.filter((other) => other !== chip);
  // a chip that the server has not seen yet doesn't name its property
  const isOf = (property: string) => chip.pvId === undefined || chip.pvId === Number(property);
  const left = Object.entries(query[values] ?? {})
    .map(([property, ids]) => [property, isOf(property) ? ids.filter((id) => id !== chip.id) : ids] as const)
    .filter(([, ids]) => ids.length);
  query[values] = Object.fromEntries(left);
  if (!query.propertyValueObjs?.length) query.propertyValues = {};
  if (!query.propertyValueGroupObjs?.length) query.propertyValueGroups = {};
}

function removeOffer(query: SearchCond, offer: NamedChoice): void {
  query.propertyOfferObjs = query.propertyOfferObjs!.filter((other) => other !== offer);
  query.propertyOffers = query.propertyOffers?.filter((id) => id !== offer.id);
}

function removeSupplier(query: SearchCond, supplier: string): void {
  const at = query.supplierListName!.indexOf(supplier);
  const without = <T>(list: T[]) => list.filter((_, i) => i !== at);
  const supplierId = without(query.supplierId!);
  const supplierListName = without(query.supplierListName!);
  const none = { supplierId: null, supplierListName: null };
  Object.assign(query, supplierId.length ? { supplierId, supplierListName } : none);
}

function priceRange({ minprice, maxprice }: SearchCond): string[] {
  const { sign } = ClientInfo.instance.currency;
  if (minprice && maxprice) return [`${sign}${minprice}-${sign}${maxprice}`];
  if (minprice) return [`≥ ${sign}${minprice}`];
  return maxprice ? [`≤ ${sign}${maxprice}`] : [];
}
