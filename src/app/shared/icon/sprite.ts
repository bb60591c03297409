/** Prefix for the ids of icons, since a name such as "menu" is also the id of another element. */
const ID_PREFIX = 'icon-';

const RETRY_DELAY_MS = 2000;

const requestedNames = new Set<string>();
/** Undefined until the icon file is loaded. */
let symbolsByName: Map<string, string> | undefined;
let spriteElement: Element | undefined;

/** Used icons that are not in the page yet. */
let missingNames: string[] = [];

/** Adds an icon to the page as soon as the icon file is loaded. Returns the `href` for `<use>`. */
export function addIcon(name: string): string {
  if (!requestedNames.has(name)) {
    requestedNames.add(name);
    // inserts all icons of a screen at once
    if (missingNames.push(name) === 1) queueMicrotask(insertMissingIcons);
  }
  return `#${ID_PREFIX}${name}`;
}

/**
 * Loads the file with all icons, and retries in the background if that fails. From then on, used icons are copied into the
 * page, since some phones would load the file again for each icon.
 */
export async function loadIcons(): Promise<void> {
  const file = await fetch('assets/icons.svg')
    .then((response) => response.text())
    .catch(() => '');
  // only happens in a browser, since the file is part of the installed app
  if (!file) return void setTimeout(() => void loadIcons(), RETRY_DELAY_MS);
  symbolsByName = new Map(
    [...file.matchAll(/<symbol id="([^"]+)".*?<\/symbol>/gs)].map(([symbol, name]) => [name, symbol]),
  );
  insertMissingIcons();
}

/** Copies the missing icons from the loaded file into the page. Does nothing before it is loaded. */
function insertMissingIcons(): void {
  if (!symbolsByName || !missingNames.length) return;
  const symbols = missingNames.map((name) => symbolsByName!.get(name) ?? '').join('');
  missingNames = [];
  const text = `<svg xmlns="http://www.w3.org/2000/svg" style="display: none">${symbols}</svg>`;
  const parsed = new DOMParser().parseFromString(text, 'image/svg+xml').documentElement;
  for (const symbol of parsed.children) symbol.id = ID_PREFIX + symbol.id;
  if (spriteElement) spriteElement.append(...parsed.children);
  else document.body.append((spriteElement = parsed));
}
