import { settings } from '../../core/settings';

/** Suggests how to complete an e-mail address while it is typed. */
export class EmailDomainSuggestions {
  /**
   * Returns complete addresses, in the order of `settings.emailDomains`. None before an "@" is typed, or if the domain is
   * complete.
   */
  static for(text: string): string[] {
    const [name, domain] = text.split('@');
    if (domain === undefined) return [];
    return settings.emailDomains
      .filter((known) => known.startsWith(domain) && known !== domain)
      .map((known) => `${name}@${known}`);
  }
}
