import { findChromium } from './chromium';
import { finishBuild } from './first-download';
import { FEW_SCRIPTS, type Result, run } from './run';
import { define, localSettings } from './settings';

/** The journeys walk through a production build of its own, which knows its shop by a path on the same host. */
const APP = '.local/app/browser';

let passed = 0;
let failed = 0;

/** Runs one check: a line when it passes, its whole output when it fails. */
async function check(
  name: string,
  work: Promise<Result>,
  note: (output: string) => string | Promise<string> = () => '',
): Promise<void> {
  const result = await work;
  try {
    if (result.code !== 0) throw new Error(result.output);
    console.log(`✓ ${name} (${result.seconds.toFixed(0)} s) ${await note(result.output)}`);
    passed++;
  } catch (error) {
    console.error(`✗ ${name}\n${(error as Error).message}`);
    failed++;
  }
}

/** A journey that fails once may have met a machine out of breath, or a race in the app: somebody should look. */
function secondTries(output: string): string {
  const [, which] = /^ +\d+ flaky\n((?: {4}.*\n)+)/m.exec(output) ?? [];
  return which ? `\n  passed only at the second try:\n${which}` : '';
}

const bin = (name: string, ...args: string[]) => run(`node_modules/.bin/${name}`, args);

const browser = findChromium();
const settings = await localSettings('/server/');
await Promise.all([
  check('format', bin('prettier', '--check', '--log-level=warn', '--cache', '.')),
  check('lint', bin('eslint', '--max-warnings=0', '--cache', '--cache-location=.local/eslint', '.')),
  check('types', bin('tsc', '-p', 'tsconfig.node.json')),
  check('unit tests', bin('ng', 'test')),
  check(
    'production build',
    run('node_modules/.bin/ng', ['build', '--output-path=.local/app', define(settings)], FEW_SCRIPTS),
    async () => `first download ${await finishBuild(APP)} kB compressed`,
  ),
]);
if (!failed) {
  const chromium = (await browser) ?? '';
  const journeys = run('node_modules/.bin/playwright', ['test'], { ZV_CHROMIUM: chromium, ZV_APP: APP });
  await check('journeys', journeys, secondTries);
}

console.log(`\nchecks: ${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
