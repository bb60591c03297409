import type { AddressBookEntry, CustomerAddress, SaveAddressResult } from '../../src/app/core/records/address';
import { ResponseState } from '../../src/app/core/response-state';
import type { Account, Address } from '../accounts';
import type { Call, Routes } from '../call';
import { countriesIn, countryName, euCountryIds, ICELAND, localizeAddress } from '../regions/countries';
import { fieldRules, isIncomplete } from '../regions/field-rules';
import { correctedCity, matchesZip, zipFor } from '../regions/places';
import provinces from '../regions/provinces.json' with { type: 'json' };
import { dictionary } from './start';

const ROMANIA = 87;
const provincesOf = (country: string, lang: string) => {
  const lists: Record<string, string[] | undefined> = provinces;
  return lists[`${country}-${lang}`] ?? lists[country] ?? null;
};

export const addressRecord = (address: Address, lang: string): Address => ({
  ...localizeAddress(address, lang),
  needEdit: isIncomplete(address) ? 1 : 0,
  noDeliveryCountry: address.countryId === ICELAND,
});

/** Whether the address is the default one for shipping or billing. */
export const isUsedFor = ({ addressType }: Address, use: 'Shipping' | 'Billing') => addressType.includes(use);

const typeOf = (ship: boolean, bill: boolean): Address['addressType'] =>
  ship && bill ? 'ShippingBillingAddress' : ship ? 'ShippingAddress' : bill ? 'BillingAddress' : 'NormalAddress';

/** Returns the response state if the address can't be saved, otherwise undefined. */
function refusalState({ firstName = '', lastName = '', countryId, companyName }: CustomerAddress): number | undefined {
  if (firstName.length + lastName.length > 35) return ResponseState.NameTooLong;
  if (countryId === ROMANIA && !companyName?.trim()) return ResponseState.CompanyRequired;
  return countryName(countryId, 'en') ? undefined : ResponseState.SystemError;
}

/** Saves an address. A new default address for shipping or billing replaces the old one. */
function saveAddress(
  { state }: Call,
  customer: Account,
  address: CustomerAddress,
  ship: boolean,
  bill: boolean,
): Address {
  const id = address.id ?? state.newId();
  for (const other of customer.addresses) {
    other.addressType = typeOf(isUsedFor(other, 'Shipping') && !ship, isUsedFor(other, 'Billing') && !bill);
  }
  const kept: Address = { ...address, id, addressType: typeOf(ship, bill) };
  const place = customer.addresses.findIndex((known) => known.id === id);
  if (place < 0) customer.addresses.push(kept);
  else customer.addresses[place] = kept;
  return kept;
}

/** Saves an address at the checkout and uses it for the order. */
function saveAtCheckout(call: Call): SaveAddressResult {
  const { customer, lang } = call;
  const address: CustomerAddress = call.body;
  const state = customer ? refusalState(address) : ResponseState.SystemError;
  if (!customer || state) return { res: { state: state ?? ResponseState.SystemError } };
  const city = correctedCity(address);
  if (city) return { res: { state: ResponseState.AddressCorrected }, address: { ...address, city } };
  return { res: { state: ResponseState.Success }, address: addressRecord(useForOrder(call, customer, address), lang) };
}

/** Makes the address the default one for shipping or billing, as requested. It keeps its other role. */
export function useForOrder(call: Call, customer: Account, address: CustomerAddress): Address {
  const { query } = call;
  const known = customer.addresses.find(({ id }) => id === address.id);
  const ship = query['isShipAddress'] === 'true' || (!!known && isUsedFor(known, 'Shipping'));
  const bill = query['isBillAddress'] === 'true' || (!!known && isUsedFor(known, 'Billing'));
  return saveAddress(call, customer, address, ship, bill);
}

function saveInAddressBook(call: Call): { state: number } {
  const { customer, query, body } = call;
  const state = customer ? refusalState(body) : ResponseState.SystemError;
  if (!customer || state) return { state: state ?? ResponseState.SystemError };
  saveAddress(call, customer, body, query['cbShip'] === 'true', query['cbBill'] === 'true');
  return { state: ResponseState.Success };
}

function addressBook({ customer, lang }: Call): AddressBookEntry[] {
  return (customer?.addresses ?? []).map((address) => ({
    customerAddress: addressRecord(address, lang),
    country: { name: countryName(address.countryId, lang) },
  }));
}

function fieldRulesResponse({ query, lang }: Call) {
  const texts = dictionary(lang);
  const data = fieldRules(Number(query['countryId']), lang, (text, argument = '') =>
    (texts[text] ?? text).replace('{0}', argument),
  );
  return data ? { state: 0, data } : { state: 1 };
}

export const addressRoutes: Routes = {
  'GET country/getAllCountry': ({ lang }) => countriesIn(lang),
  'GET country/provinces/:country': ({ params, lang }) => ({
    message: JSON.stringify(provincesOf(params['country'], lang)),
  }),

  'GET checkout/loadCountryZip': () => ({ euCountryIds }),
  'GET checkout/searchShippingAddressSetting': fieldRulesResponse,
  'GET checkout/checkZipCode': ({ query }) => {
    const { state, city, zip } = query;
    const place = { countryId: Number(query['countryId']), state, city, zip };
    if (matchesZip(place)) return { state: ResponseState.Success, data: true };
    // suggests a postal code for an existing order
    return { state: ResponseState.ZipCodeMismatch, data: query['orderId'] && zipFor(place) };
  },
  'GET checkout/addressList/:customer': ({ customer, lang }) =>
    customer?.addresses.map((address) => addressRecord(address, lang)) ?? [],
  'POST checkout/saveAddress/:customer': saveAtCheckout,

  'GET customer/customerAddressBook': addressBook,
  'POST customer/saveCustomerAddress/:customer': saveInAddressBook,
  'GET customer/delCustomerAddress': ({ customer, query }) => {
    const place = customer?.addresses.findIndex(({ id }) => id === Number(query['addressId'])) ?? -1;
    return place >= 0 && !!customer?.addresses.splice(place, 1);
  },
  'GET customer/getShippingAddress': ({ customer, lang }) => {
    const address = customer?.addresses.find((known) => isUsedFor(known, 'Shipping'));
    return address && addressRecord(address, lang);
  },
};
