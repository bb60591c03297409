import { readFileSync, rmSync, writeFileSync } from 'node:fs';

/** Changes places of a file that belongs to the project. One that can't be found is said, not passed over. */
export function replaceInFile(file: string, changes: [place: RegExp, text: string][]): void {
  let content = readFileSync(file, 'utf8');
  for (const [place, text] of changes) {
    if (!place.test(content)) throw new Error(`${file} has no place like ${place}: was it made by another Capacitor?`);
    content = content.replace(place, () => text);
  }
  writeFileSync(file, content);
}

export function writeOrRemove(file: string, content: string | undefined): void {
  if (content == null) rmSync(file, { force: true });
  else writeFileSync(file, content);
}
