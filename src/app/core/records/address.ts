/** Whether a saved address is the customer's standard one. The shop sends the name. */
export type CustomerAddressType = 'NormalAddress' | 'ShippingAddress' | 'BillingAddress' | 'ShippingBillingAddress';

/** Texts are as the customer typed them. */
export interface CustomerAddress {
  /** Absent on a new address. */
  id?: number;
  firstName?: string;
  lastName?: string;
  companyName?: string;
  /** Without the country's calling code. */
  phone?: string;
  /** A second number, for a mobile phone. */
  fax?: string;
  street1?: string;
  street2?: string;
  city?: string;
  /** Name of a state or province. */
  state?: string;
  zip?: string;
  countryId?: number;
  countryName?: string;
  /** The country's calling code. */
  areaCode?: string;
  /** What customs ask for: a tax or company number, by country. */
  cPFCode?: string;
  /** A second such number; in Australia the name that belongs to the first one. */
  anotherCPFCode?: string;
  /** Saudi Arabia's short address. */
  shortCode?: string;
  addressType?: CustomerAddressType;
  /** 1: something is missing, which must be filled in before an order can go there. */
  needEdit?: number;
  /** The shop doesn't deliver there. */
  noDeliveryCountry?: boolean;
}

export interface AddressBookEntry {
  customerAddress: CustomerAddress;
  country?: { name: string } | null;
}

/** What the shop wants of one field in one country. Its messages may hold markup. */
export interface AddressFieldRule {
  /** The pattern of a text that is good; may come with its backslashes doubled. */
  regex?: string;
  inputEmptyMsg?: string;
  inputErrorMsg?: string;
  inputNormalMsg?: string;
  placeholderMsg?: string;
  /** The most characters. */
  inputLength?: number;
  /** -1 in the rule of the postal code: its blanks belong to it. */
  countryId?: number;
}

/** The rules of one country. */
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
  /** As the shop keeps it, or as it would be right. */
  address?: CustomerAddress;
}

export interface Country {
  id: number;
  name: string;
  /** The calling code, in digits. */
  areaCode: string;
}
