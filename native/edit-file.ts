import { readFileSync, rmSync, writeFileSync } from 'node:fs';

/** Replaces texts in a file of the generated project. Throws an error if a pattern isn't found. */
export function replaceInFile(file: string, changes: [pattern: RegExp, text: string][]): void {
  let content = readFileSync(file, 'utf8');
  for (const [pattern, text] of changes) {
    if (!pattern.test(content))
      throw new Error(`${file} doesn't contain ${pattern}. Was it created by another version of Capacitor?`);
    content = content.replace(pattern, () => text);
  }
  writeFileSync(file, content);
}

export function writeOrRemove(file: string, content: string | undefined): void {
  if (content == null) rmSync(file, { force: true });
  else writeFileSync(file, content);
}
