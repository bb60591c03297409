import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { runCommand, runPackageBin } from './run';

/** Chromium without a user interface, which needs half the time for the journeys. */
const HEADLESS_BROWSER = 'chromium-headless-shell';
const FULL_BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
/** Where macOS and Windows have a browser, outside of the folders in PATH. */
const OTHER_PATHS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:/Program Files (x86)/Microsoft/Edge/Application/msedge.exe',
];

/**
 * Returns the path of the browser for the journeys: the one in ZV_CHROMIUM, otherwise a headless one, which is installed if it is
 * missing, otherwise any Chromium on this machine. Returns undefined if Playwright has installed its own browser.
 */
export async function findChromium(): Promise<string | undefined> {
  const installedBrowser = process.env['ZV_CHROMIUM'] ?? findInPath(HEADLESS_BROWSER);
  if (installedBrowser) return installedBrowser;
  console.log('Installing a browser for the journeys …');
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    await runCommand('apt-get', ['update']);
    const { code } = await runCommand('apt-get', ['install', '-y', '--no-install-recommends', HEADLESS_BROWSER]);
    if (code === 0) return findInPath(HEADLESS_BROWSER);
    // Ubuntu has no such package, and its containers lack libraries that Playwright's own browser needs
    await runPackageBin('playwright', 'install-deps', 'chromium');
  }
  const { code, output } = await runPackageBin('playwright', 'install', '--only-shell', 'chromium');
  if (code === 0) return undefined;
  const fullBrowser = findInPath(...FULL_BROWSERS) ?? OTHER_PATHS.find(existsSync);
  if (!fullBrowser)
    throw new Error(
      `No Chromium was found, and none could be installed. Set ZV_CHROMIUM to the path of one.\n${output}`,
    );
  return fullBrowser;
}

function findInPath(...names: string[]): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(existsSync);
}
