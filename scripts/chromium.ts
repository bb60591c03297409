import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { runCommand } from './run';

/** The browser without its window parts does the same journeys in half the time. */
const SHELL = 'chromium-headless-shell';
const WHOLE = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

/**
 * The browser for the journeys: the one that ZV_CHROMIUM names, else a windowless one, which is installed where there is
 * none, else any on this machine. Undefined means Playwright's own.
 */
export async function findChromium(): Promise<string | undefined> {
  const found = process.env['ZV_CHROMIUM'] ?? lookFor(SHELL);
  if (found) return found;
  console.log('Getting a browser for the journeys …');
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    await runCommand('apt-get', ['update']);
    const { code } = await runCommand('apt-get', ['install', '-y', '--no-install-recommends', SHELL]);
    if (code === 0) return lookFor(SHELL);
  }
  const { code, output } = await runCommand('node_modules/.bin/playwright', ['install', '--only-shell', 'chromium']);
  if (code === 0) return undefined;
  const whole = lookFor(...WHOLE) ?? PLACES.find(existsSync);
  if (!whole) throw new Error(`No Chromium was found and none could be installed. Name one in ZV_CHROMIUM.\n${output}`);
  return whole;
}

function lookFor(...names: string[]): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);
}
