// Installs what is missing, so that `npm start` and `npm test` need nothing but Node and npm.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const [major, minor] = process.versions.node.split('.').map(Number);
const oldest = { 20: 19, 22: 12 };
if (major < 20 || major === 21 || minor < (oldest[major] ?? 0)) {
  console.error(`Node 20.19, 22.12 or newer is needed; this is ${process.version}.`);
  process.exit(1);
}

const wanted = 'package-lock.json';
const installed = 'node_modules/.package-lock.json';
if (!existsSync(installed) || statSync(installed).mtimeMs < statSync(wanted).mtimeMs) {
  console.log('Installing packages …');
  const { status } = spawnSync('npm', ['ci', '--no-progress'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) process.exit(status ?? 1);
}
