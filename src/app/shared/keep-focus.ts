/** Remembers what has the focus, for something that takes it. The answer gives it back once the screen has settled. */
export function keepFocus(): () => void {
  const before = document.activeElement as HTMLElement | null;
  return () => void setTimeout(() => before?.focus());
}
