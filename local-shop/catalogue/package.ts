import type { BaseProduct } from './base-products';

export interface Package {
  qty: number;
  kind: 'small' | 'usual' | 'bulk';
}

/** Quantity of the additional small package, by the quantity of the usual one. */
const SMALL_PACKAGE_QTY: Record<number, number> = { 20: 5, 25: 10, 50: 10, 100: 20, 200: 50 };

/** Returns the packages of a base product. Lists show the first one. */
export function packagesOf({ packages }: BaseProduct): Package[] {
  const largest = packages.at(-1)!;
  const bulk: Package[] = largest > 1 ? [{ qty: largest * 5, kind: 'bulk' }] : [];
  const smaller = SMALL_PACKAGE_QTY[packages[0]];
  const small: Package[] = smaller ? [{ qty: smaller, kind: 'small' }] : [];
  return [...packages.map((qty): Package => ({ qty, kind: 'usual' })), ...bulk, ...small];
}
