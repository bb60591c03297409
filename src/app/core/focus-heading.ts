/** Focuses the first heading in this part of the page, so that screen readers and keyboard users continue there. */
export function focusHeading(part: Element): void {
  const heading = part.querySelector<HTMLElement>('h1, h2');
  if (!heading) return;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}
