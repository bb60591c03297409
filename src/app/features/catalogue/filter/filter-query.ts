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

/**
 * Query in which the fields for the chosen property values and offers are never missing. Each choice has its id in one field,
 * and its name for the filter chip in the field that ends in `Objs`.
 */
export type FilterQuery = SearchCond & Required<Pick<SearchCond, keyof SearchCond & `property${string}`>>;

/** Returns a deep copy, with missing fields filled. */
export function copyQuery(query: SearchCond): FilterQuery {
  const copy = ObjectUtils.deepCopy(query, new SearchCond());
  copy.propertyValues ??= {};
  copy.propertyValueObjs ??= [];
  copy.propertyValueGroups ??= {};
  copy.propertyValueGroupObjs ??= [];
  copy.propertyOffers ??= [];
  copy.propertyOfferObjs ??= [];
  return copy as FilterQuery;
}

/** Whether this value of the property is selected. The value can also be a group of values or a supplier. */
export function hasValue(query: FilterQuery, property: FilterProperty, { id, group }: FilterPropertyValue): boolean {
  if (property.id === SUPPLIER_PROPERTY_ID) return !!query.supplierId?.includes(id);
  const values = group ? query.propertyValueGroups : query.propertyValues;
  return !!values[property.id]?.includes(id);
}

/** Selects or deselects a value of a property in the query. For a supplier, also sets the sort order to best sellers. */
export function toggleValue(query: FilterQuery, property: FilterProperty, value: FilterPropertyValue): void {
  if (property.id === SUPPLIER_PROPERTY_ID) return toggleSupplier(query, property, value);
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
function toggleSupplier(query: FilterQuery, { vals }: FilterProperty, { id, name }: NamedChoice): void {
  query.supplierId ??= [];
  // a list that was opened for one supplier has its id, but not its name here
  query.supplierListName ??= query.supplierId.map((chosen) => vals.find((each) => each.id === chosen)?.name ?? '');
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
