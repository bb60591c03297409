export const ALL_BRANDS = [
  'Visa',
  'Mastercard',
  'American Express',
  'Diners Club',
  'JCB',
  'Discover',
  'Cartes Bancaires',
];
