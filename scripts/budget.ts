import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/** The most that a phone has to fetch before the app can start, compressed. */
const LIMIT_KB = 222;

/** Size of all scripts and styles that must be there before the app starts, compressed, in kB. Fails over the limit. */
export function checkFirstDownload(folder: string): number {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const files = new Set([...page.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, file]) => file));
  // the page names only some of the scripts; a script names those that it can't start without. The set grows meanwhile.
  let bytes = 0;
  for (const file of files) {
    const content = readFileSync(join(folder, file));
    bytes += gzipSync(content).length;
    for (const [, needed] of content.toString().matchAll(/(?:from|import)\s*"\.\/([^"]+\.js)"/g)) files.add(needed);
  }
  const size = Math.round(bytes / 1000);
  if (size > LIMIT_KB) throw new Error(`The first download is ${size} kB compressed; ${LIMIT_KB} kB is the limit.`);
  return size;
}
