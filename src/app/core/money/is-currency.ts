import { Currency } from '../records/session';

/**
 * Whether the value has everything that prices need. Currencies from the server or the storage may be incomplete. Some may
 * have no sign.
 */
export function isCurrency(value: Partial<Currency> | null | undefined): value is Currency {
  return !!value?.id && value.rate! > 0 && value.scale! >= 0;
}
