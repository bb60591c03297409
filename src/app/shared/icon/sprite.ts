/** Stands before each icon's name: the page has other things called "menu". */
export const ICON = 'icon-';

/**
 * Puts all icons into the page. Where a phone keeps no copy of the file, an icon that points into it is loaded anew each time
 * it is shown, and some never appear.
 */
export async function loadIcons(): Promise<void> {
  const answer = await fetch('assets/icons.svg');
  const { documentElement: sprite } = new DOMParser().parseFromString(await answer.text(), 'image/svg+xml');
  for (const symbol of sprite.children) symbol.id = ICON + symbol.id;
  sprite.style.display = 'none';
  document.body.append(sprite);
}
