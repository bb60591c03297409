/** Fails where the system doesn't let the app. */
export const copyText = (text: string): Promise<void> => navigator.clipboard.writeText(text);
