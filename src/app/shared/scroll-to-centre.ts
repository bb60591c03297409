/** Scrolls a bar sideways until the chosen button is in its middle. */
export function scrollToCentre(button: HTMLElement): void {
  const bar = button.parentElement!;
  const left = button.offsetLeft - (bar.clientWidth - button.offsetWidth) / 2;
  bar.scrollTo({ left, behavior: 'smooth' });
}
