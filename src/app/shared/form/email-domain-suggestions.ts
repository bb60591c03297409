import { settings } from '../../core/settings';

/** Completes an e-mail address from a list of mail domains while it is typed. */
export class EmailDomainSuggestions {
  /** Whole addresses, in the order of the list. Nothing until there is an "@", nor for a domain that is complete. */
  static for(text: string): string[] {
    const [name, domain] = text.split('@');
    if (domain === undefined) return [];
    return settings.emailDomains
      .filter((known) => known.startsWith(domain) && known !== domain)
      .map((known) => `${name}@${known}`);
  }
}
