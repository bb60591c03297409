/** Amount in US dollars, the server's currency. The compiler rejects a `LocalAmount` in its place. */
export type UsdAmount = number & { readonly unit?: 'usd' };

/** Amount in the customer's currency, as shown on the screen. */
export type LocalAmount = number & { readonly unit?: 'local' };
