import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/** The most that a phone has to fetch before the app can start, compressed. */
const LIMIT_KB = 222;

/** Has the browser compile a whole script while it arrives, and not each function when it is first called. */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad\n';

/** All scripts and styles that must be there before the app starts. */
function firstFiles(folder: string): Map<string, Buffer> {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const names = new Set([...page.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, file]) => file));
  const files = new Map<string, Buffer>();
  // the page names only some of the scripts; a script names those that it can't start without. The set grows meanwhile.
  for (const name of names) {
    const content = readFileSync(join(folder, name));
    files.set(name, content);
    for (const [, needed] of content.toString().matchAll(/(?:from|import)\s*"\.\/([^"]+\.js)"/g)) names.add(needed);
  }
  return files;
}

/** Prepares the first download of a build for a quick start. Answers its size, compressed, in kB; fails over the limit. */
export function finishFirstDownload(folder: string): number {
  let bytes = 0;
  for (const [name, content] of firstFiles(folder)) {
    bytes += gzipSync(content).length;
    if (name.endsWith('.js')) writeFileSync(join(folder, name), COMPILE_AT_ONCE + content.toString());
  }
  const size = Math.round(bytes / 1000);
  if (size > LIMIT_KB) throw new Error(`The first download is ${size} kB compressed; ${LIMIT_KB} kB is the limit.`);
  return size;
}
