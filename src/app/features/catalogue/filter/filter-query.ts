import {
  FilterChip,
  FilterOffer,
  FilterProperty,
  FilterPropertyValue,
  SUPPLIER_PROPERTY_ID,
} from '../../../core/records/product-list';
import { NamedChoice, SearchCond } from '../../../core/search/search-cond';
import { ObjectUtils } from '../../../core/util/object-utils';

/** Sort code of a list that suppliers narrow. */
const BEST_SELLING_SORT = 11;

/** What the filter screen decides. Everything else in a query is its list's. */
const CHOICES = [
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

const nothingChosen = () => ({
  propertyValues: {} as Record<string, number[]>,
  propertyValueObjs: [] as NamedChoice[],
  propertyValueGroups: {} as Record<string, number[]>,
  propertyValueGroupObjs: [] as NamedChoice[],
  propertyOffers: [] as number[],
  propertyOfferObjs: [] as NamedChoice[],
});

/** A query of the screen's own, with a place for every choice. */
export type FilterQuery = SearchCond & ReturnType<typeof nothingChosen>;

export function copyQuery(query: SearchCond): FilterQuery {
  const copy = ObjectUtils.deepCopy(query, new SearchCond());
  const missing = Object.entries(nothingChosen()).filter(([field]) => copy[field as keyof SearchCond] == null);
  return Object.assign(copy, Object.fromEntries(missing)) as FilterQuery;
}

/** The list's query with the choices that the list started with, out of the whole shop. */
export function resetQuery(query: SearchCond, start: SearchCond): FilterQuery {
  const reset = copyQuery(query);
  writeChoices(copyQuery(start), reset);
  return Object.assign(reset, { isSelected: undefined, productType: 0 });
}

export function writeChoices(from: SearchCond, to: SearchCond): void {
  for (const field of CHOICES) Object.assign(to, { [field]: from[field] });
}

export function hasValue(query: FilterQuery, property: FilterProperty, { id, group }: FilterPropertyValue): boolean {
  if (property.id === SUPPLIER_PROPERTY_ID) return !!query.supplierId?.includes(id);
  const values = group ? query.propertyValueGroups : query.propertyValues;
  return !!values[property.id]?.includes(id);
}

/** Chooses a property's value, or takes the choice back. */
export function toggleValue(query: FilterQuery, property: FilterProperty, value: FilterPropertyValue): void {
  if (property.id === SUPPLIER_PROPERTY_ID) return toggleSupplier(query, value);
  const { id, name, group } = value;
  const values = group ? query.propertyValueGroups : query.propertyValues;
  const chips = group ? query.propertyValueGroupObjs : query.propertyValueObjs;
  const chip: FilterChip = { id, name, pvId: property.id };
  const chosen = (values[property.id] ??= []);
  showChip(chips, chip, toggle(chosen, id));
  if (!chosen.length) delete values[property.id];
}

export function toggleOffer(query: FilterQuery, { id, name }: FilterOffer): void {
  showChip(query.propertyOfferObjs, { id, name }, toggle(query.propertyOffers, id));
}

/** Ids and names are parallel lists. */
function toggleSupplier(query: FilterQuery, { id, name }: NamedChoice): void {
  query.supplierId ??= [];
  query.supplierListName ??= [];
  const place = query.supplierId.indexOf(id);
  if (toggle(query.supplierId, id)) query.supplierListName.push(name);
  else query.supplierListName.splice(place, 1);
  query.sort = BEST_SELLING_SORT;
}

/** Answers whether the id is in the list now. */
function toggle(ids: number[], id: number): boolean {
  const place = ids.indexOf(id);
  if (place < 0) ids.push(id);
  else ids.splice(place, 1);
  return place < 0;
}

function showChip(chips: NamedChoice[], chip: NamedChoice, isChosen: boolean): void {
  const place = chips.findIndex(({ id }) => id === chip.id);
  if (isChosen && place < 0) chips.push(chip);
  if (!isChosen && place >= 0) chips.splice(place, 1);
}
