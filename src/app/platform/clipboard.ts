/** Fails if the system doesn't allow it. */
export const copyText = (text: string): Promise<void> => navigator.clipboard.writeText(text);
