import { readFileSync, writeFileSync } from 'node:fs';

/** A file that lies beside `Info.plist`. One that the project doesn't list never comes into the app. */
export interface XcodeFile {
  name: string;
  phase: 'Sources' | 'Resources';
  type: string;
}

interface Contents {
  files: XcodeFile[];
  languages: string[];
  /** How Xcode builds the app, to try it out as for the store. */
  settings: Record<string, string>;
}

/** Begins the number of everything that we list, 24 hexadecimal digits long, so that the next run finds it. */
const OURS = Buffer.from('ZORVANI').toString('hex').toUpperCase();

/** Lists the app's files and settings in an Xcode project, in place of what an earlier run listed. */
export function addToXcodeProject(file: string, { files, languages, settings }: Contents): void {
  let project = readFileSync(file, 'utf8').replace(new RegExp(`^.*${OURS}.*\n`, 'gm'), '');
  const change = (place: RegExp, by: (found: string) => string) => {
    if (!project.match(place)) throw new Error(`${file} has no place like ${place}: was it made by another Capacitor?`);
    project = project.replace(place, by);
  };
  const insert = (place: RegExp, line: string) => change(place, (found) => `${found}${line}\n`);

  files.forEach(({ name, phase, type }, i) => {
    const number = (n: number) => OURS + String(2 * i + n).padStart(24 - OURS.length, '0');
    const [listed, built] = [`${number(0)} /* ${name} */`, `${number(1)} /* ${name} in ${phase} */`];
    insert(
      /\/\* Begin PBXFileReference section \*\/\n/,
      `\t\t${listed} = {isa = PBXFileReference; lastKnownFileType = ${type}; path = "${name}"; sourceTree = "<group>"; };`,
    );
    insert(/\/\* Begin PBXBuildFile section \*\/\n/, `\t\t${built} = {isa = PBXBuildFile; fileRef = ${listed}; };`);
    insert(/ \/\* App \*\/ = \{\s*isa = PBXGroup;\s*children = \(\n/, `\t\t\t\t${listed},`);
    insert(new RegExp(`isa = PBX${phase}BuildPhase;[^}]*?files = \\(\\n`), `\t\t\t\t${built},`);
  });

  const regions = ['Base', ...languages].map((language) => `\t\t\t\t${language},\n`);
  change(/knownRegions = \([^)]*\)/, () => `knownRegions = (\n${regions.join('')}\t\t\t)`);

  change(/buildSettings = \{[^}]*INFOPLIST_FILE[^}]*\}/g, (block) =>
    Object.entries(settings).reduce(
      (text, [name, value]) =>
        text.replace(new RegExp(`\\s*\\b${name} = [^;]*;`), '').replace('{', () => `{\n\t\t\t\t${name} = ${value};`),
      block,
    ),
  );
  writeFileSync(file, project);
}
