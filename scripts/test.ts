import { readdirSync } from 'node:fs';
import { findChromium } from './chromium';
import { finishBuild } from './first-download';
import { type CommandResult, runCommand } from './run';
import { defineOption, localSettings } from './settings';

/** The journeys walk through a build of their own, which knows its shop by a path on the same host. */
const APP = '.local/app/browser';

let passed = 0;
let failed = 0;

/** Runs one check: a line when it passes, its whole output when it fails. */
async function check(
  name: string,
  work: Promise<CommandResult>,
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

const bin = (name: string, ...args: string[]) => runCommand(`node_modules/.bin/${name}`, args);

/** The app for the journeys. */
const build = async (...options: string[]) =>
  bin('ng', 'build', '--output-path=.local/app', defineOption(await localSettings('/server/')), ...options);

/** A shop's settings, and what the plugins demand of the phones' projects, which nothing here can build. */
const PROJECTS = ['scripts/settings.test.ts', 'native/plugins.test.ts'];
const projects = () =>
  check(
    'settings and native projects',
    runCommand('node', ['--import', 'tsx', '--test', '--test-reporter=spec', ...PROJECTS]),
  );

async function journeys(browser: Promise<string | undefined>, ...options: string[]): Promise<void> {
  const env = { ZV_CHROMIUM: (await browser) ?? '', ZV_APP: APP };
  await check('journeys', runCommand('node_modules/.bin/playwright', ['test', ...options], env), secondTries);
}

/** A journey that fails once may have met a machine out of breath, or a race in the app: somebody should look. */
function secondTries(output: string): string {
  const [, which] = /^ +\d+ flaky\n((?: {4}.*\n)+)/m.exec(output) ?? [];
  return which ? `\n  passed only at the second try:\n${which}` : '';
}

async function testAll(): Promise<void> {
  const browser = findChromium();
  await Promise.all([
    check('format', bin('prettier', '--check', '--log-level=warn', '--cache', '.')),
    check('lint', bin('eslint', '--max-warnings=0', '--cache', '--cache-location=.local/eslint', '.')),
    check('types', bin('tsc', '-p', 'tsconfig.node.json')),
    check('unit tests', bin('ng', 'test')),
    projects(),
    check('texts', runCommand('node', ['--import', 'tsx', 'scripts/texts.ts']), (output) => output.trim()),
    check('production build', build(), async () => `first download ${await finishBuild(APP)} kB compressed`),
  ]);
  if (!failed) await journeys(browser);
}

/** Only what is called so: unit tests by their file, journeys by their file and title, rows of a table by their names. */
async function testOnly(name: string): Promise<void> {
  process.env['ZV_ONLY'] = name;
  const isCalled = (file: string) => new RegExp(name, 'i').test(file);
  const specs = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (file) => file.endsWith('.spec.ts') && isCalled(file),
  );
  if (PROJECTS.some(isCalled)) await projects();
  if (specs.length) await check('unit tests', bin('ng', 'test', ...specs.map((file) => `--include=src/${file}`)));
  const { code, output } = await bin('playwright', 'test', '--list', '--grep', name);
  if (code !== 0) return passed + failed ? undefined : console.error(output);
  const browser = findChromium();
  await check('build', build('--configuration=development'));
  if (!failed) await journeys(browser, '--grep', name);
}

const names = process.argv.slice(2);
await (names.length ? testOnly(names.join('|')) : testAll());

console.log(`\nchecks: ${passed} passed, ${failed} failed`);
process.exit(failed || !passed ? 1 : 0);
