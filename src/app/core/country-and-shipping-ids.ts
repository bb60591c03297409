// The server's ids of countries and shipping methods with special rules.

export const ARGENTINA = 4;
export const AUSTRIA = 5;
export const AUSTRALIA = 6;
export const BELGIUM = 8;
export const BULGARIA = 9;
export const BRAZIL = 13;
export const CANADA = 16;
export const SWITZERLAND = 18;
export const CHILE = 19;
export const CZECHIA = 23;
export const GERMANY = 24;
export const DENMARK = 25;
export const ESTONIA = 29;
export const SPAIN = 31;
export const FINLAND = 32;
export const FRANCE = 34;
export const GREAT_BRITAIN = 35;
export const GEORGIA = 36;
export const GREECE = 37;
export const CROATIA = 41;
export const HUNGARY = 42;
export const INDONESIA = 43;
export const IRELAND = 44;
export const INDIA = 46;
export const ITALY = 50;
export const KOREA = 56;
export const LITHUANIA = 61;
export const LUXEMBOURG = 62;
export const LATVIA = 63;
export const MEXICO = 71;
export const NETHERLANDS = 74;
export const NORWAY = 75;
export const POLAND = 82;
export const PORTUGAL = 84;
export const ROMANIA = 87;
export const SAUDI_ARABIA = 89;
export const SWEDEN = 90;
export const SLOVENIA = 92;
export const SLOVAKIA = 93;
export const UNITED_STATES = 103;
export const SOUTH_AFRICA = 107;
export const TAIWAN = 109;
export const CYPRUS = 114;
export const MALTA = 152;
export const BERMUDA = 164;
export const CANARY_ISLANDS = 261;

// shipping methods

/** The customer's own forwarder collects the goods, so there is no shipping fee. */
export const OWN_FORWARDER = 17;
/** By container to the customer's country, where the local post delivers. */
export const CONTAINER = 26;
export const AUSTRALIA_POST = 30;
export const TOLL_COURIER = 101;
/** A minimum value must be declared for these methods in the European Union. */
export const EU_SHIPPING_METHODS = [106, 157];
/** Methods without a notice about the CCIC, a number for Korean customs. The number is required all the same. */
export const KOREA_METHODS_WITHOUT_CCIC_NOTICE = [113, 402, 440];
/** Only for products of the category "Nail Fashion". */
export const NAIL_FASHION_METHODS = [164, 166];
/** Shipping method with 15 % tax on the declared value, in all countries. The shop collects it. */
export const TAX_COLLECTING_METHOD = 429;
/** Parcels below 5 kg are charged as 5 kg. */
export const US_AIR_FREIGHT = 433;
/** Companies need an EORI number for it. */
export const EU_EXPRESS = 463;
