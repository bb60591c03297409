/** An amount in US dollars, as the shop reckons. The compiler keeps it apart from a `Local` one. */
export type UsdAmount = number & { readonly unit?: 'usd' };

/** An amount in the customer's currency, as the screen shows it. */
export type LocalAmount = number & { readonly unit?: 'local' };
