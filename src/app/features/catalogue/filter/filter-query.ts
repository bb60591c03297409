import {
  FilterChip,
  FilterOffer,
  FilterProperty,
  FilterPropertyValue,
  SUPPLIER_PROPERTY_ID,
} from '../../../core/records/product-list';
import { NamedChoice, SearchCond } from '../../../core/search/search-cond';
import { ObjectUtils } from '../../../core/util/object-utils';

const BEST_SELLING_SORT = 11;

/** Fields of the query that the filter screen changes. */
const CHOICE_FIELDS = [
  'categoryId',
  'propertyValues',
  'propertyValueObjs',
  'propertyValueGroups',
  'propertyValueGroupObjs',
  'propertyOffers',
  'propertyOfferObjs',
  'isSelected',
  'productType',
  'protectionType',
  'supplierId',
  'supplierListName',
  'supplierName',
  'sort',
  'minprice',
  'maxprice',
  'inStore',
  'fiveStarProduct',
  'discountType',
  'startDiscount',
  'endDiscount',
] as const satisfies (keyof SearchCond)[];

/**
 * Returns the fields for the chosen property values and offers, still empty. Each choice has its id in one field, and its
 * name for the filter chip in the field that ends in `Objs`.
 */
const emptyChoices = () => ({
  propertyValues: {} as Record<string, number[]>,
  propertyValueObjs: [] as NamedChoice[],
  propertyValueGroups: {} as Record<string, number[]>,
  propertyValueGroupObjs: [] as NamedChoice[],
  propertyOffers: [] as number[],
  propertyOfferObjs: [] as NamedChoice[],
});

/** Query in which the fields of `emptyChoices()` are never missing. */
export type FilterQuery = SearchCond & ReturnType<typeof emptyChoices>;

/** Returns a deep copy, with missing fields filled by `emptyChoices()`. */
export function copyQuery(query: SearchCond): FilterQuery {
  const copy = ObjectUtils.deepCopy(query, new SearchCond());
  const missing = Object.entries(emptyChoices()).filter(([field]) => copy[field as keyof SearchCond] == null);
  return Object.assign(copy, Object.fromEntries(missing)) as FilterQuery;
}

/**
 * Returns a copy of `query` with the filters, category and sort order of `unfiltered`. The copy always finds the products of
 * both storefronts.
 */
export function resetQuery(query: SearchCond, unfiltered: SearchCond): FilterQuery {
  const reset = copyQuery(query);
  copyChoices(copyQuery(unfiltered), reset);
  return Object.assign(reset, { isSelected: undefined, productType: 0 });
}

export function copyChoices(from: SearchCond, to: SearchCond): void {
  for (const field of CHOICE_FIELDS) Object.assign(to, { [field]: from[field] });
}

/** Whether this value of the property is selected. The value can also be a group of values or a supplier. */
export function hasValue(query: FilterQuery, property: FilterProperty, { id, group }: FilterPropertyValue): boolean {
  if (property.id === SUPPLIER_PROPERTY_ID) return !!query.supplierId?.includes(id);
  const values = group ? query.propertyValueGroups : query.propertyValues;
  return !!values[property.id]?.includes(id);
}

/** Selects or deselects a value of a property in the query. For a supplier, also sets the sort order to best sellers. */
export function toggleValue(query: FilterQuery, property: FilterProperty, value: FilterPropertyValue): void {
  if (property.id === SUPPLIER_PROPERTY_ID) return toggleSupplier(query, value);
  const { id, name, group } = value;
  const values = group ? query.propertyValueGroups : query.propertyValues;
  const chips = group ? query.propertyValueGroupObjs : query.propertyValueObjs;
  const chip: FilterChip = { id, name, pvId: property.id };
  const chosen = (values[property.id] ??= []);
  updateChips(chips, chip, toggle(chosen, id));
  if (!chosen.length) delete values[property.id];
}

/** Toggles an offer from the section "Show Only". */
export function toggleOffer(query: FilterQuery, { id, name }: FilterOffer): void {
  updateChips(query.propertyOfferObjs, { id, name }, toggle(query.propertyOffers, id));
}

/** Selects or deselects a supplier, and sets the sort order to best sellers. */
function toggleSupplier(query: FilterQuery, { id, name }: NamedChoice): void {
  query.supplierId ??= [];
  query.supplierListName ??= [];
  const index = query.supplierId.indexOf(id);
  if (toggle(query.supplierId, id)) query.supplierListName.push(name);
  else query.supplierListName.splice(index, 1);
  query.sort = BEST_SELLING_SORT;
}

/** Adds or removes the id. Returns whether the list contains it now. */
function toggle(ids: number[], id: number): boolean {
  const index = ids.indexOf(id);
  if (index < 0) ids.push(id);
  else ids.splice(index, 1);
  return index < 0;
}

/** Adds the chip to `chips` if `isChosen` is set, otherwise removes it. */
function updateChips(chips: NamedChoice[], chip: NamedChoice, isChosen: boolean): void {
  const index = chips.findIndex(({ id }) => id === chip.id);
  if (isChosen && index < 0) chips.push(chip);
  if (!isChosen && index >= 0) chips.splice(index, 1);
}
