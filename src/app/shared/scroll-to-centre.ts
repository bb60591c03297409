/** Scrolls a horizontal bar until the button in it is in the middle. */
export function scrollToCentre(button: HTMLElement): void {
  const bar = button.parentElement!;
  const left = button.offsetLeft - (bar.clientWidth - button.offsetWidth) / 2;
  bar.scrollTo({ left, behavior: 'smooth' });
}
