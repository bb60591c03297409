import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { joinFirstScreen, neededBy } from './first-screen';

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
  return size;
}
