import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

/**
 * The browser for the journeys: the one that ZV_CHROMIUM names, else one on this machine, else one that is installed
 * now. Undefined means Playwright's own.
 */
export async function findChromium(): Promise<string | undefined> {
  const found = process.env['ZV_CHROMIUM'] ?? lookAround();
  if (found) return found;
  console.log('Getting a Chromium …');
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    await run('apt-get', ['update']);
    const { code } = await run('apt-get', ['install', '-y', '--no-install-recommends', 'chromium']);
    if (code === 0) return lookAround();
  }
  const { code, output } = await run('node_modules/.bin/playwright', ['install', 'chromium']);
  if (code !== 0)
    throw new Error(`No Chromium was found and none could be installed. Name one in ZV_CHROMIUM.\n${output}`);
  return undefined;
}

function lookAround(): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return [...folders.flatMap((folder) => NAMES.map((name) => join(folder, name))), ...PLACES].find(existsSync);
}
