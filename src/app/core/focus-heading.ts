/** Whoever hears the app, or uses it with keys, goes on with this part of the page. */
export function focusHeading(part: Element): void {
  const heading = part.querySelector<HTMLElement>('h1, h2');
  if (!heading) return;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}
