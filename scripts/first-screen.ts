import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Scripts of the home tab and of what holds it, by the source files that they begin with. */
const HOME = ['tabs.page', 'home.page', 'home-content.service'];

/** What the joined script is called. */
export const FIRST_SCREEN = 'first-screen';

/** Has the browser compile a whole script while it arrives, and not each function when it is first called. */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad\n';

/** What these scripts can't start without, themselves included. They take nothing from what they only name. */
export function withDependencies(names: Iterable<string>, read: (name: string) => string): Set<string> {
  const needed = new Set(names);
  // the set grows meanwhile
  for (const name of needed)
    if (name.endsWith('.js'))
      for (const [, other] of read(name).matchAll(/from\s*["'`]\.\/([^"'`]+\.js)["'`]/g)) needed.add(other);
  return needed;
}

/**
 * What the first screen needs besides the first download comes as one script. Built by itself it is dozens, one for each set
 * of pages that share something, and a slow phone spends more time on their number than on their size.
 */
export async function joinFirstScreen(folder: string): Promise<void> {
  const scripts = new Map<string, string>();
  for (const name of readdirSync(folder))
    if (name.endsWith('.js')) scripts.set(name, readFileSync(join(folder, name), 'utf8'));
  const read = (name: string) => scripts.get(name)!;
  const called = (begin: string) => {
    const name = [...scripts.keys()].find((name) => name.startsWith(`${begin}-`));
    if (!name) throw new Error(`No script begins with ${begin} any more: the start would fall apart into dozens.`);
    return name;
  };

  const main = called('main');
  const there = withDependencies([main], read);
  const home = withDependencies(HOME.map(called), read);

  const bundle = await rolldown({
    input: main,
    preserveEntrySignatures: 'allow-extension',
    // the builder names scripts that a page would need only for their effects; ours have none that count
    treeshake: { moduleSideEffects: false },
    plugins: [
      {
        name: 'from-memory',
        resolveId: (source) => source.replace('./', ''),
        load: read,
      },
    ],
  });
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    entryFileNames: main,
    // in place of the hash that the name has already
    chunkFileNames: ({ name }) => `${name.replace(/-[\w-]{8}$/, '')}-[hash].js`,
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [{ name: FIRST_SCREEN, test: (name) => home.has(name) && !there.has(name) }],
    },
  });
  for (const name of output.flatMap((script) => ('modules' in script ? Object.keys(script.modules) : [])))
    if (scripts.has(name)) rmSync(join(folder, name));
  for (const script of output) {
    if (!('code' in script)) continue;
    const isFirst = script.isEntry || script.name === FIRST_SCREEN;
    writeFileSync(join(folder, script.fileName), (isFirst ? COMPILE_AT_ONCE : '') + script.code);
  }
}
