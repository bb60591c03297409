/** Amount in US dollars. The compiler rejects a `LocalAmount` in its place. */
export type UsdAmount = number & { readonly unit?: 'usd' };

/** Amount in the customer's currency. */
export type LocalAmount = number & { readonly unit?: 'local' };
