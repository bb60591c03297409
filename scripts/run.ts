import { type ChildProcess, spawn } from 'node:child_process';

/** Scripts behind the commands of installed packages. Windows can't start the commands in `node_modules/.bin/` themselves. */
const PACKAGE_BINS = {
  eslint: 'eslint/bin/eslint.js',
  ng: '@angular/cli/bin/ng.js',
  playwright: '@playwright/test/cli.js',
  prettier: 'prettier/bin/prettier.cjs',
  tsc: 'typescript/bin/tsc',
};
type PackageBin = keyof typeof PACKAGE_BINS;

/** Starts a command of an installed package and shows its output. */
export function startPackageBin(command: PackageBin, args: string[]): ChildProcess {
  return spawn(process.execPath, [`node_modules/${PACKAGE_BINS[command]}`, ...args], { stdio: 'inherit' });
}

export interface CommandResult {
  code: number;
  output: string;
  seconds: number;
}

/** Runs a command and returns its output at the end, without showing it. */
export function runCommand(command: string, args: string[]): Promise<CommandResult> {
  const startedAt = Date.now();
  return new Promise((resolve) => {
    const child = spawn(command, args, { env: { ...process.env, FORCE_COLOR: '0' } });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.stderr.on('data', (text) => (output += text));
    child.on('error', (error) => resolve({ code: 1, output: String(error), seconds: 0 }));
    child.on('close', (code) => resolve({ code: code ?? 1, output, seconds: (Date.now() - startedAt) / 1000 }));
  });
}

/** Runs a command of an installed package and returns its output at the end. */
export const runPackageBin = (command: PackageBin, ...args: string[]) =>
  runCommand(process.execPath, [`node_modules/${PACKAGE_BINS[command]}`, ...args]);
