/** Card brands of the companies that accept all of them. */
export const ALL_BRANDS = [
  'Visa',
  'Mastercard',
  'American Express',
  'Diners Club',
  'JCB',
  'Discover',
  'Cartes Bancaires',
];
