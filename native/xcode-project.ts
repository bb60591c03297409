import { readFileSync, writeFileSync } from 'node:fs';

/** A file in the folder of `Info.plist`. Xcode only adds it to the app if the project lists it. */
export interface XcodeFile {
  name: string;
  phase: 'Sources' | 'Resources';
  type: string;
}

interface ProjectAdditions {
  files: XcodeFile[];
  languages: string[];
  /** Build settings for all configurations, debug and release. */
  settings: Record<string, string>;
}

/** Start of the ids of all our entries, so that the next run finds them. Ids in an Xcode project have 24 hexadecimal digits. */
const OUR_ID_PREFIX = Buffer.from('ZORVANI').toString('hex').toUpperCase();

/** Adds files, languages and build settings to an Xcode project. Replaces the entries of an earlier run. */
export function addToXcodeProject(file: string, { files, languages, settings }: ProjectAdditions): void {
  let project = readFileSync(file, 'utf8').replace(new RegExp(`^.*${OUR_ID_PREFIX}.*\n`, 'gm'), '');
  const replace = (pattern: RegExp, replacer: (found: string) => string) => {
    if (!project.match(pattern))
      throw new Error(`${file} doesn't contain ${pattern}. Was it created by another version of Capacitor?`);
    project = project.replace(pattern, replacer);
  };
  const insert = (pattern: RegExp, line: string) => replace(pattern, (found) => `${found}${line}\n`);

  files.forEach(({ name, phase, type }, i) => {
    const createId = (n: number) => OUR_ID_PREFIX + String(2 * i + n).padStart(24 - OUR_ID_PREFIX.length, '0');
    const [fileReference, buildFile] = [`${createId(0)} /* ${name} */`, `${createId(1)} /* ${name} in ${phase} */`];
    insert(
      /\/\* Begin PBXFileReference section \*\/\n/,
      `\t\t${fileReference} = {isa = PBXFileReference; lastKnownFileType = ${type}; path = "${name}"; sourceTree = "<group>"; };`,
    );
    insert(
      /\/\* Begin PBXBuildFile section \*\/\n/,
      `\t\t${buildFile} = {isa = PBXBuildFile; fileRef = ${fileReference}; };`,
    );
    insert(/ \/\* App \*\/ = \{\s*isa = PBXGroup;\s*children = \(\n/, `\t\t\t\t${fileReference},`);
    insert(new RegExp(`isa = PBX${phase}BuildPhase;[^}]*?files = \\(\\n`), `\t\t\t\t${buildFile},`);
  });

  const regions = ['Base', ...languages].map((language) => `\t\t\t\t${language},\n`);
  replace(/knownRegions = \([^)]*\)/, () => `knownRegions = (\n${regions.join('')}\t\t\t)`);

  replace(/buildSettings = \{[^}]*INFOPLIST_FILE[^}]*\}/g, (block) =>
    Object.entries(settings).reduce(
      (text, [name, value]) =>
        text.replace(new RegExp(`\\s*\\b${name} = [^;]*;`), '').replace('{', () => `{\n\t\t\t\t${name} = ${value};`),
      block,
    ),
  );
  writeFileSync(file, project);
}
