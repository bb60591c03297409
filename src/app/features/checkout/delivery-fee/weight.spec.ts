import { normalizeWeight, stepWeight } from './weight';

it.each([
  ['12.34567', '12.345'],
  ['007.1234', '7.123'],
  ['.12345', '0.123'],
  ['5.', '5.'],
  ['0', ''],
  ['', ''],
  ['1.2.3', undefined],
  ['1e3', undefined],
  ['9'.repeat(21), undefined],
])('normalizes the weight "%s" to %s', (typed, normalized) => expect(normalizeWeight(typed)).toBe(normalized));

it.each([
  ['', 1, '0'],
  ['0', 1, '1'],
  ['2.5', 1, '3.5'],
  ['5.', -1, '4'],
  ['0.5', -1, '0.5'],
  ['1', -1, '0'],
  ['', -1, '0'],
  ['1e3', 1, '0'],
  ['9'.repeat(20), 1, '9'.repeat(20)],
  [`${'9'.repeat(16)}.123`, 1, `${'9'.repeat(16)}.123`],
] as const)('changes the weight "%s" by %i kilogram to "%s"', (weight, kilograms, result) =>
  expect(stepWeight(weight, kilograms)).toBe(result),
);
