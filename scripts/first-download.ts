import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { FIRST_SCREEN, joinFirstScreen, neededBy } from './first-screen';

/** The most that a phone has to fetch before the app can start, compressed. */
const LIMIT_KB = 222;

/** Prepares a build for a quick start. Answers the size of the first download, compressed, in kB; fails over the limit. */
export async function finishBuild(folder: string): Promise<number> {
  await joinFirstScreen(folder);
  const read = (name: string) => readFileSync(join(folder, name), 'utf8');
  const named = [...read('index.html').matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, file]) => file);
  let bytes = 0;
  for (const name of neededBy(named, read)) bytes += gzipSync(read(name)).length;
  const size = Math.round(bytes / 1000);
  if (size > LIMIT_KB) throw new Error(`The first download is ${size} kB compressed; ${LIMIT_KB} kB is the limit.`);
  preloadFirstScreen(folder);
  return size;
}

/** Its script comes beside the app's own, which would ask for it only when it runs. */
function preloadFirstScreen(folder: string): void {
  const script = readdirSync(folder).find((name) => name.startsWith(FIRST_SCREEN));
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  writeFileSync(page, html.replace('</head>', `<link rel="modulepreload" href="${script}"></head>`));
}
