import { readdirSync } from 'node:fs';
import { findChromium } from './chromium';
import { finishBuild } from './first-download';
import { type CommandResult, runCommand, runPackageBin } from './run';
import { defineOption, localSettings } from './settings';

/** Build of the app for the journeys. It requests the local shop under a path on the same host. */
const APP = '.local/app/browser';

/** Maximum size of the first download, compressed. `npm run build` has no limit, because the settings of a shop can be long. */
const MAX_DOWNLOAD_KB = 200;

let passed = 0;
let failed = 0;

/** Prints the result of a check: one line if it passes, its whole output if it fails. */
async function check(
  name: string,
  work: Promise<CommandResult>,
  describeOutput: (output: string) => string | Promise<string> = () => '',
): Promise<void> {
  const result = await work;
  try {
    if (result.code !== 0) throw new Error(result.output);
    console.log(`✓ ${name} (${result.seconds.toFixed(0)} s) ${await describeOutput(result.output)}`);
    passed++;
  } catch (error) {
    console.error(`✗ ${name}\n${(error as Error).message}`);
    failed++;
  }
}

const buildApp = async (...options: string[]) =>
  runPackageBin('ng', 'build', '--output-path=.local/app', defineOption(await localSettings('/server/')), ...options);

/** Tests of the settings, and of what plugins need in the native projects, because these are not built here. */
const NODE_TESTS = ['scripts/settings.test.ts', 'native/plugins.test.ts'];
const testSettingsAndNativeProjects = () =>
  check(
    'settings and native projects',
    runCommand('node', ['--import', 'tsx', '--test', '--test-reporter=spec', ...NODE_TESTS]),
  );

async function checkSize(): Promise<string> {
  const size = await finishBuild(APP);
  if (size > MAX_DOWNLOAD_KB)
    throw new Error(`The first download has ${size} kB compressed; the limit is ${MAX_DOWNLOAD_KB} kB.`);
  return `first download ${size} kB compressed`;
}

async function runJourneys(browser: Promise<string | undefined>, ...options: string[]): Promise<void> {
  Object.assign(process.env, { ZV_CHROMIUM: (await browser) ?? '', ZV_APP: APP });
  await check('journeys', runPackageBin('playwright', 'test', ...options), describeFlakyTests);
}

/** Returns a list of the journeys that passed only on a retry. The reason may be a slow machine, or a race condition in the app. */
function describeFlakyTests(output: string): string {
  const [, flakyTests] = /^ +\d+ flaky\n((?: {4}.*\n)+)/m.exec(output) ?? [];
  return flakyTests ? `\n  passed only on a retry:\n${flakyTests}` : '';
}

async function testAll(): Promise<void> {
  const browser = findChromium();
  await Promise.all([
    check('format', runPackageBin('prettier', '--check', '--log-level=warn', '--cache', '.')),
    check('lint', runPackageBin('eslint', '--max-warnings=0', '--cache', '--cache-location=.local/eslint', '.')),
    check('types', runPackageBin('tsc', '-p', 'tsconfig.node.json')),
    check('unit tests', runPackageBin('ng', 'test')),
    testSettingsAndNativeProjects(),
    check('texts', runCommand('node', ['--import', 'tsx', 'scripts/texts.ts']), (output) => output.trim()),
    check('production build', buildApp(), checkSize),
  ]);
  if (!failed) await runJourneys(browser);
}

/**
 * Runs only the tests whose name matches: unit tests by their file, journeys by file and title, and the cases of journeys with a
 * table by the name of the case.
 */
async function testOnly(name: string): Promise<void> {
  process.env['ZV_ONLY'] = name;
  const matchesName = (file: string) => new RegExp(name, 'i').test(file);
  const specs = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (file) => file.endsWith('.spec.ts') && matchesName(file),
  );
  if (NODE_TESTS.some(matchesName)) await testSettingsAndNativeProjects();
  if (specs.length)
    await check('unit tests', runPackageBin('ng', 'test', ...specs.map((file) => `--include=src/${file}`)));
  const { code, output } = await runPackageBin('playwright', 'test', '--list', '--grep', name);
  if (code !== 0) return passed + failed ? undefined : console.error(output);
  const browser = findChromium();
  await check('build', buildApp('--configuration=development'));
  if (!failed) await runJourneys(browser, '--grep', name);
}

const names = process.argv.slice(2);
await (names.length ? testOnly(names.join('|')) : testAll());

console.log(`\nchecks: ${passed} passed, ${failed} failed`);
process.exit(failed || !passed ? 1 : 0);
