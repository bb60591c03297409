/** Stands before each icon's name: the page has other things called "menu". */
export const ICON = 'icon-';

/** Milliseconds. */
const AGAIN = 2000;

/**
 * Puts all icons into the page. Where a phone keeps no copy of the file, an icon that points into it is loaded anew each time
 * it is shown, and some never appear.
 */
export async function loadIcons(): Promise<void> {
  const sprite = await fetch('assets/icons.svg')
    .then((answer) => answer.text())
    .then((text) => new DOMParser().parseFromString(text, 'image/svg+xml').querySelector('svg'))
    .catch(() => null);
  // only a browser can be without them: once more when the line may be better
  if (!sprite) return void setTimeout(() => void loadIcons(), AGAIN);
  for (const symbol of sprite.children) symbol.id = ICON + symbol.id;
  sprite.style.display = 'none';
  document.body.append(sprite);
}
