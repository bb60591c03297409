import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import { FIRST_SCREEN, joinFirstScreen, withDependencies } from './first-screen';

/** Maximum number of scripts that the start needs, including that of the first screen. */
const MAX_SCRIPTS = 3;

/** Prepares a build for a quick start. Returns the compressed size in kB of the files that a phone loads before the app can start. */
export async function finishBuild(folder: string): Promise<number> {
  await joinFirstScreen(folder);
  const read = (name: string) => readFileSync(join(folder, name), 'utf8');
  const firstScreen = readdirSync(folder).find((name) => name.startsWith(FIRST_SCREEN))!;
  const html = read('index.html').replace(/<link rel="modulepreload" href="([^"]+)">/g, (link, script) =>
    existsSync(join(folder, script)) ? link : '',
  );
  const linkedFiles = [...html.matchAll(/(?:src|href)="([^"]+\.(?:js|css))"/g)].map(([, file]) => file);
  const firstDownload = withDependencies(linkedFiles, read);
  const size = Math.round([...firstDownload].reduce((bytes, name) => bytes + gzipSync(read(name)).length, 0) / 1000);
  const scripts = [...withDependencies([...firstDownload, firstScreen], read)].filter((name) => name.endsWith('.js'));
  if (scripts.length > MAX_SCRIPTS) throw new Error(`The start needs ${scripts.length} scripts: ${scripts.join(', ')}`);
  // loads the first screen in parallel with the main script, which would request it only when it runs
  const preload = `<link rel="modulepreload" href="${firstScreen}">`;
  writeFileSync(join(folder, 'index.html'), html.replace('</head>', `${preload}</head>`));
  return size;
}
