/** Whether a saved address is the customer's default for shipping, for billing or for both. */
export type CustomerAddressType = 'NormalAddress' | 'ShippingAddress' | 'BillingAddress' | 'ShippingBillingAddress';

/** Address of a customer. Texts are as the customer has typed them. */
export interface CustomerAddress {
  /** Undefined for a new address. */
  id?: number;
  firstName?: string;
  lastName?: string;
  companyName?: string;
  /** Without the country's calling code. */
  phone?: string;
  /** Second phone number, normally of a mobile phone. */
  fax?: string;
  street1?: string;
  street2?: string;
  city?: string;
  /** Name of the state or province. */
  state?: string;
  zip?: string;
  countryId?: number;
  countryName?: string;
  /** The country's calling code. */
  areaCode?: string;
  /** Number that customs require: a tax or company number, depending on the country. */
  cPFCode?: string;
  /** Second number for customs. In Australia: the name of the owner of the first one. */
  anotherCPFCode?: string;
  /** Saudi Arabia's short address. */
  shortCode?: string;
  addressType?: CustomerAddressType;
  /** 1: incomplete. The customer must complete it before an order. */
  needEdit?: number;
  /** Whether the shop doesn't deliver to this country. */
  noDeliveryCountry?: boolean;
}

export interface AddressBookEntry {
  customerAddress: CustomerAddress;
  country?: { name: string } | null;
}

/** Rules for a field of the address form in one country. Messages may contain markup. */
export interface AddressFieldRule {
  /** Pattern of a valid text. Its backslashes may be doubled. */
  regex?: string;
  inputEmptyMsg?: string;
  inputErrorMsg?: string;
  inputNormalMsg?: string;
  placeholderMsg?: string;
  /** Maximum number of characters. */
  inputLength?: number;
  /** -1 in the rule of the postal code: spaces are part of the code. */
  countryId?: number;
}

/** Rules of one country, by field. */
export type ShippingAddressSetting = Record<
  | 'FirstName'
  | 'LastName'
  | 'PhoneNumber'
  | 'AddressLine1'
  | 'AddressLine2'
  | 'CountryRegion'
  | 'StateProvince'
  | 'CityTown'
  | 'ZIPCode'
  | 'Mobile'
  | 'CompanyName'
  | 'ShortAddressCode',
  AddressFieldRule
>;

export interface CountryZipInfo {
  /** Countries under the customs rules of the European Union. */
  euCountryIds: number[];
}

export interface SaveAddressResult {
  res: { state: number };
  /** Address as the server has saved it, or a corrected one. */
  address?: CustomerAddress;
}

export interface Country {
  id: number;
  name: string;
  /** Calling code, only digits. */
  areaCode: string;
}
