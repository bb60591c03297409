export interface UpdatePrompt {
  forcedUpdate: boolean;
  /** The server may send none. */
  updateUrl?: string;
}

/** Parses the response of `checkUpdate()`, such as "2#https://…". Returns undefined if there is no update. */
export function parseUpdatePrompt(response: string | number | null | undefined): UpdatePrompt | undefined {
  const [kind, ...urlParts] = String(response ?? '').split('#');
  if (kind !== '1' && kind !== '2') return undefined;
  return { forcedUpdate: kind === '2', updateUrl: urlParts.join('#') || undefined };
}
