/**
 * Countries and shipping methods that the rules of customs name, by their ids. They come with the check of a cart; a list
 * that the shop leaves out is empty.
 */
export class AllKindsOfId {
  /** Countries of the European Union. */
  euCountry: number[] = [];
  /** Countries that count as such when it comes to EORI numbers. */
  euCountryId: number[] = [];
  /** Methods of the big express carriers. */
  fourHeavenlyKings: number[] = [];
  fedexFamily: number[] = [];
  upsFamily: number[] = [];
  tntFamily: number[] = [];
  upsDirect: number[] = [];
  /** Countries where a parcel above the duty threshold needs an EORI number with UPS. */
  euDutyRequiredCountryId: number[] = [];
  /** Countries where it may have one. */
  euDutyOptionalCountryId: number[] = [];
  /** Methods that need a VAT number to Norway. */
  norwayArr: number[] = [];
  /** Methods that need an EORI number to Romania. */
  romaniaArr: number[] = [];

  constructor(sent?: Partial<AllKindsOfId> | null) {
    for (const [name, ids] of Object.entries(sent ?? {})) this[name as keyof AllKindsOfId] = ids ?? [];
  }
}
