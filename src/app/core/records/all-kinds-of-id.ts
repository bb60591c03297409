/**
 * Ids of the countries and shipping methods to which customs rules apply. The server sends them when it checks the cart. A
 * missing list becomes an empty one.
 */
export class AllKindsOfId {
  /** Countries of the European Union. */
  euCountry: number[] = [];
  /** Countries that count as members for EORI numbers. */
  euCountryId: number[] = [];
  /** Shipping methods of all big express carriers. The name is the server's. */
  fourHeavenlyKings: number[] = [];
  fedexFamily: number[] = [];
  upsFamily: number[] = [];
  tntFamily: number[] = [];
  upsDirect: number[] = [];
  /** Countries in which a parcel above the duty threshold needs an EORI number with UPS. */
  euDutyRequiredCountryId: number[] = [];
  /** Countries in which the EORI number is optional for such a parcel. */
  euDutyOptionalCountryId: number[] = [];
  /** Shipping methods that need a VAT number for Norway. */
  norwayArr: number[] = [];
  /** Shipping methods that need an EORI number for Romania. */
  romaniaArr: number[] = [];

  constructor(sent?: Partial<AllKindsOfId> | null) {
    for (const [name, ids] of Object.entries(sent ?? {})) this[name as keyof AllKindsOfId] = ids ?? [];
  }
}
