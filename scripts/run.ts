import { type ChildProcess, spawn } from 'node:child_process';

/** Starts a command of an installed package and shows its output. */
export function startPackageBin(command: string, args: string[], env: NodeJS.ProcessEnv = {}): ChildProcess {
  return spawn(`node_modules/.bin/${command}`, args, { stdio: 'inherit', env: { ...process.env, ...env } });
}

export interface CommandResult {
  code: number;
  output: string;
  seconds: number;
}

/** Runs a command and returns its output at the end, without showing it. */
export function runCommand(command: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<CommandResult> {
  const startedAt = Date.now();
  return new Promise((resolve) => {
    const child = spawn(command, args, { env: { ...process.env, FORCE_COLOR: '0', ...env } });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.stderr.on('data', (text) => (output += text));
    child.on('error', (error) => resolve({ code: 1, output: String(error), seconds: 0 }));
    child.on('close', (code) => resolve({ code: code ?? 1, output, seconds: (Date.now() - startedAt) / 1000 }));
  });
}
