/** Scrolls the horizontal bar around a button. */
export function scrollToCentre(button: HTMLElement): void {
  const bar = button.parentElement!;
  const left = button.offsetLeft - (bar.clientWidth - button.offsetWidth) / 2;
  bar.scrollTo({ left, behavior: 'smooth' });
}
