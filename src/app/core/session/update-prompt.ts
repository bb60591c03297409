export interface UpdatePrompt {
  forcedUpdate: boolean;
  /** May be missing. */
  updateUrl?: string;
}

/**
 * Parses the response of `checkUpdate()`: "1" is a recommended update, "2#https://…" a required one with its URL. Returns
 * undefined if there is no update.
 */
export function parseUpdatePrompt(response: string | number | null | undefined): UpdatePrompt | undefined {
  const [kind, ...urlParts] = String(response ?? '').split('#');
  if (kind !== '1' && kind !== '2') return undefined;
  return { forcedUpdate: kind === '2', updateUrl: urlParts.join('#') || undefined };
}
