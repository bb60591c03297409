import { settings } from '../../core/settings';

export class EmailDomainSuggestions {
  /** Returns the addresses that complete the typed text with a common domain, or `[]` before an "@" is typed. */
  static for(text: string): string[] {
    const [name, domain] = text.split('@');
    if (domain === undefined) return [];
    return settings.emailDomains
      .filter((known) => known.startsWith(domain) && known !== domain)
      .map((known) => `${name}@${known}`);
  }
}
