import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { FIRST_SCREEN, joinFirstScreen, withDependencies } from './first-screen';

/** The most that a phone has to fetch before the app can start, compressed. */
const MAX_DOWNLOAD_KB = 200;
/** And the most scripts: those of the page, and that of the first screen. */
const MAX_SCRIPTS = 3;

/** Prepares a build for a quick start. Answers the size of the first download, compressed, in kB; fails over the limits. */
export async function finishBuild(folder: string): Promise<number> {
  await joinFirstScreen(folder);
  const read = (name: string) => readFileSync(join(folder, name), 'utf8');
  const firstScreen = readdirSync(folder).find((name) => name.startsWith(FIRST_SCREEN))!;
  const html = read('index.html').replace(/<link rel="modulepreload" href="([^"]+)">/g, (link, script) =>
    existsSync(join(folder, script)) ? link : '',
  );
  const named = [...html.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, file]) => file);
  const first = withDependencies(named, read);
  const size = Math.round([...first].reduce((bytes, name) => bytes + gzipSync(read(name)).length, 0) / 1000);
  if (size > MAX_DOWNLOAD_KB)
    throw new Error(`The first download is ${size} kB compressed; ${MAX_DOWNLOAD_KB} kB is the limit.`);
  const scripts = [...withDependencies([...first, firstScreen], read)].filter((name) => name.endsWith('.js'));
  if (scripts.length > MAX_SCRIPTS) throw new Error(`The start needs ${scripts.length} scripts: ${scripts.join(', ')}`);
  // it comes beside the app's own script, which would ask for it only when it runs
  const preload = `<link rel="modulepreload" href="${firstScreen}">`;
  writeFileSync(join(folder, 'index.html'), html.replace('</head>', `${preload}</head>`));
  return size;
}
