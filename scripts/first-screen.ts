import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Scripts of the home tab and the tab bar, by the source files after which the build names them. */
const HOME_SCRIPTS = ['tabs.page', 'home.page', 'home-content.service'];

export const FIRST_SCREEN = 'first-screen';

/** Makes the browser compile the whole script while it is loaded, not each function at its first call. */
const COMPILE_AT_ONCE = '//# allFunctionsCalledOnLoad\n';

/** Returns the files and all scripts that they import statically, directly or indirectly. */
export function withDependencies(names: Iterable<string>, read: (name: string) => string): Set<string> {
  const needed = new Set(names);
  // the loop also visits files that it adds
  for (const name of needed)
    if (name.endsWith('.js'))
      for (const [, other] of read(name).matchAll(/from\s*["'`]\.\/([^"'`]+\.js)["'`]/g)) needed.add(other);
  return needed;
}

/**
 * Joins all scripts that the first screen needs after the first download into one. The build creates dozens of them, one for each set
 * of pages that share code, and on a slow phone their number costs more time than their size.
 */
export async function joinFirstScreen(folder: string): Promise<void> {
  const scripts = new Map<string, string>();
  for (const name of readdirSync(folder))
    if (name.endsWith('.js')) scripts.set(name, readFileSync(join(folder, name), 'utf8'));
  const read = (name: string) => scripts.get(name)!;
  const findScript = (prefix: string) => {
    const name = [...scripts.keys()].find((name) => name.startsWith(`${prefix}-`));
    if (!name)
      throw new Error(`The build has no script named ${prefix}-…, so the scripts of the first screen can't be joined.`);
    return name;
  };

  const main = findScript('main');
  const firstDownload = withDependencies([main], read);
  const home = withDependencies(HOME_SCRIPTS.map(findScript), read);

  const bundle = await rolldown({
    input: main,
    preserveEntrySignatures: 'allow-extension',
    // the build also imports scripts only for their side effects; ours have none that matter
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
    // replaces the old hash in the name
    chunkFileNames: ({ name }) => `${name.replace(/-[\w-]{8}$/, '')}-[hash].js`,
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: [{ name: FIRST_SCREEN, test: (name) => home.has(name) && !firstDownload.has(name) }],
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
