import { Currency } from '../records/session';

/** Whether the value has everything that prices need. Currencies from the server or the storage may be incomplete. */
export function isCurrency(value: Partial<Currency> | null | undefined): value is Currency {
  return !!value?.id && !!value.sign && value.rate! > 0 && value.scale! >= 0;
}
