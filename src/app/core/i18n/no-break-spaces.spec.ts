import { insertNoBreakSpaces } from './no-break-spaces';

it.each([
  ['De 5 000 US$ à 10 000 US$ : 20 % !', 'De 5_000_US$ à 10_000_US$_: 20_%_!'],
  ['« Mon compte » ?', '«_Mon compte_»_?'],
  ['Order 26050819 of 3 items', 'Order 26050819 of 3 items'],
  ["<i style='color: red !important'>2 kg</i>", "<i style='color: red !important'>2_kg</i>"],
])('inserts no-break spaces into "%s"', (text, expected) => {
  expect(insertNoBreakSpaces(text).replaceAll('\u00a0', '_')).toBe(expected);
});
