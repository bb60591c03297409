import { NamedChoice, SearchCond } from '../../../../core/search/search-cond';
import { ClientInfo } from '../../../../core/session/client-info';

/** A filter that the customer can remove by its chip above the list. */
export interface RemovableFilter {
  /** Text of the chip, as HTML. */
  label: string;
  remove(): void;
}

/** Returns the chosen filters that have a chip. `remove()` changes the query, but does not reload the list. */
export function removableFilters(query: SearchCond): RemovableFilter[] {
  const createChips = <T>(list: T[] | undefined, label: (entry: T) => string, remove: (entry: T) => void) =>
    (list ?? []).map((entry) => ({ label: label(entry), remove: () => remove(entry) }));
  const nameOf = ({ name }: NamedChoice) => name;
  return [
    ...createChips(query.productType === 1 ? ['Zorvani'] : [], String, () => removeMainShopFilter(query)),
    ...createChips(query.propertyValueObjs, nameOf, (value) =>
      removeValue(query, value, 'propertyValueObjs', 'propertyValues'),
    ),
    ...createChips(query.propertyValueGroupObjs, nameOf, (group) =>
      removeValue(query, group, 'propertyValueGroupObjs', 'propertyValueGroups'),
    ),
    ...createChips(query.propertyOfferObjs, nameOf, (offer) => removeOffer(query, offer)),
    ...createChips(query.supplierId && query.supplierListName, String, (name) => removeSupplier(query, name)),
    ...createChips(priceRangeLabels(query), String, () => Object.assign(query, { minprice: null, maxprice: null })),
  ];
}

/** Removes the filter that hides the products of the second storefront: `productType` 1. */
function removeMainShopFilter(query: SearchCond): void {
  Object.assign(query, { productType: 0, isSelected: null });
}

/** Chosen value or group of values. `pvId` is the id of its property. */
type ValueChip = NamedChoice & { pvId?: number };

/**
 * Removes the value, or the group of values, of a chip from the query, and always `finishedTypeId`. If no chips for values or
 * for groups are left, also removes their remaining ids.
 */
function removeValue(
  query: SearchCond,
  chip: ValueChip,
  chipField: 'propertyValueObjs' | 'propertyValueGroupObjs',
  idField: 'propertyValues' | 'propertyValueGroups',
): void {
  // links can set `finishedTypeId`, which has no chip: remove it together with any value
  Object.assign(query, { finishedTypeId: null });
  query[chipField] = query[chipField]!.filter((other) => other !== chip);
  // a chip from a link may lack the id of its property
  const belongsTo = (property: string) => chip.pvId === undefined || chip.pvId === Number(property);
  const remaining = Object.entries(query[idField] ?? {})
    .map(([property, ids]) => [property, belongsTo(property) ? ids.filter((id) => id !== chip.id) : ids] as const)
    .filter(([, ids]) => ids.length);
  query[idField] = Object.fromEntries(remaining);
  // without chips, the customer could not remove the ids that are left
  if (!query.propertyValueObjs?.length) query.propertyValues = {};
  if (!query.propertyValueGroupObjs?.length) query.propertyValueGroups = {};
}

function removeOffer(query: SearchCond, offer: NamedChoice): void {
  query.propertyOfferObjs = query.propertyOfferObjs!.filter((other) => other !== offer);
  query.propertyOffers = query.propertyOffers?.filter((id) => id !== offer.id);
}

/** Removes a supplier from the parallel lists of ids and names. Empty lists become null. */
function removeSupplier(query: SearchCond, name: string): void {
  const index = query.supplierListName!.indexOf(name);
  const withoutSupplier = <T>(list: T[]) => list.filter((_, i) => i !== index);
  const supplierId = withoutSupplier(query.supplierId!);
  const supplierListName = withoutSupplier(query.supplierListName!);
  const noSuppliers = { supplierId: null, supplierListName: null };
  Object.assign(query, supplierId.length ? { supplierId, supplierListName } : noSuppliers);
}

/** Returns one label, such as "$5-$10" or "≥ $5", or an empty list if there is no price range. */
function priceRangeLabels({ minprice, maxprice }: SearchCond): string[] {
  const { sign } = ClientInfo.instance.currency;
  if (minprice && maxprice) return [`${sign}${minprice}-${sign}${maxprice}`];
  if (minprice) return [`≥ ${sign}${minprice}`];
  return maxprice ? [`≤ ${sign}${maxprice}`] : [];
}
