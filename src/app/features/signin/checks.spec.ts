import { newPasswordChecks } from './checks';

it.each([
  ['', '', 'newPwd'],
  ['   ', '   ', 'newPwd'],
  ['abc12', 'abc12', 'newPwd'],
  ['a'.repeat(21), 'a'.repeat(21), 'newPwd'],
  ['abc-123', 'abc-123', 'newPwd'],
  ['abc123', '', 'repNewPwd'],
  ['abc123', 'abc124', 'repNewPwd'],
  ['abc123', 'abc123', undefined],
  [' aB3456 ', ' aB3456 ', undefined],
  ['a'.repeat(20), 'a'.repeat(20), undefined],
])(
  'the new password "%s", repeated as "%s", has its first error in the field %s',
  (password, repetition, wrongField) => {
    expect(newPasswordChecks(password, repetition).find(([, isWrong]) => isWrong)?.[0]).toBe(wrongField);
  },
);
