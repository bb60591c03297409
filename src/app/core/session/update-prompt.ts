/** An update of the app that the server recommends or requires. */
export interface UpdatePrompt {
  forcedUpdate: boolean;
  /** Where to get it; the server may give none. */
  updateUrl?: string;
}

/** Reads the answer of the update check: "0" none, "1" recommended, "2" required, then "#" and the address. */
export function parseUpdatePrompt(answer: string | number | null | undefined): UpdatePrompt | undefined {
  const [kind, ...address] = String(answer ?? '').split('#');
  if (kind !== '1' && kind !== '2') return undefined;
  return { forcedUpdate: kind === '2', updateUrl: address.join('#') || undefined };
}
