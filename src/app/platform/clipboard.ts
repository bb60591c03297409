/** Copies the text. Must be called right after a tap. Fails if the system doesn't allow it. */
export async function copyText(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    // the web views of Android phones may allow only the old way
    if (!copyByCommand(text)) throw error;
  }
}

/** Copies the text without changing the focus or the selection. Returns whether that has worked. */
function copyByCommand(text: string): boolean {
  const onCopy = (event: ClipboardEvent) => {
    event.preventDefault();
    event.clipboardData!.setData('text/plain', text);
  };
  document.addEventListener('copy', onCopy);
  const isCopied = document.execCommand('copy');
  document.removeEventListener('copy', onCopy);
  return isCopied;
}
