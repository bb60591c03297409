import { settings } from '../../core/settings';
import { EmailDomainSuggestions } from './email-domain-suggestions';

const domains = ['hotmail.com', 'yahoo.com', 'hotmail.co.uk', 'yahoo.co.uk'];
const previous = settings.emailDomains;
beforeEach(() => void (settings.emailDomains = domains));
afterEach(() => void (settings.emailDomains = previous));

it.each([
  ['nora', []],
  ['nora@', domains],
  ['nora@hotmail.', ['hotmail.com', 'hotmail.co.uk']],
  ['nora@yahoo.com', []],
  ['nora@Yahoo', []],
  ['nora@yahoo.com@x', []],
  ['@yahoo.co.', ['yahoo.co.uk']],
])('suggests mail domains for "%s"', (text, expected) => {
  const name = text.split('@')[0];
  expect(EmailDomainSuggestions.for(text)).toEqual(expected.map((domain) => `${name}@${domain}`));
});
