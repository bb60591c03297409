/** Stands before each icon's name: the page has other things called "menu". */
const ID_PREFIX = 'icon-';

/** Milliseconds. */
const RETRY_DELAY_MS = 2000;

/** Names of the icons that have shown or will show. */
const needed = new Set<string>();
/** All icons by name, as text, once they are there. */
let all: Map<string, string> | undefined;
let page: Element | undefined;

/** Those among them that are not in the page yet. */
let missing: string[] = [];

/** Puts an icon into the page, in a moment or when the file has come. Answers where to find it there. */
export function addIcon(name: string): string {
  if (!needed.has(name)) {
    needed.add(name);
    // a screen brings its icons one by one
    if (missing.push(name) === 1) queueMicrotask(draw);
  }
  return `#${ID_PREFIX}${name}`;
}

/**
 * The icons lie in the page itself. Where a phone keeps no copy of the file, an icon that points into it is loaded anew each
 * time it is shown, and some never appear.
 */
export async function loadIcons(): Promise<void> {
  const file = await fetch('assets/icons.svg')
    .then((response) => response.text())
    .catch(() => '');
  // only a browser can be without them: once more when the line may be better
  if (!file) return void setTimeout(() => void loadIcons(), RETRY_DELAY_MS);
  all = new Map([...file.matchAll(/<symbol id="([^"]+)".*?<\/symbol>/gs)].map(([symbol, name]) => [name, symbol]));
  draw();
}

function draw(): void {
  if (!all || !missing.length) return;
  const symbols = missing.map((name) => all!.get(name) ?? '').join('');
  missing = [];
  const text = `<svg xmlns="http://www.w3.org/2000/svg" style="display: none">${symbols}</svg>`;
  const drawn = new DOMParser().parseFromString(text, 'image/svg+xml').documentElement;
  for (const symbol of drawn.children) symbol.id = ID_PREFIX + symbol.id;
  if (page) page.append(...drawn.children);
  else document.body.append((page = drawn));
}
