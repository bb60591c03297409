// Installs the packages if they are missing or outdated, so that `npm start` and `npm test` only need Node and npm.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const [major, minor] = process.versions.node.split('.').map(Number);
const minMinorVersions = { 20: 19, 22: 12 };
if (major < 20 || major === 21 || minor < (minMinorVersions[major] ?? 0)) {
  console.error(`Node 20.19, 22.12 or newer is needed; this is ${process.version}.`);
  process.exit(1);
}

const lockFile = 'package-lock.json';
const installedLockFile = 'node_modules/.package-lock.json';
if (!existsSync(installedLockFile) || statSync(installedLockFile).mtimeMs < statSync(lockFile).mtimeMs) {
  console.log('Installing packages …');
  // Windows can only start npm with a shell
  const { status } = spawnSync('npm ci --no-progress', { stdio: 'inherit', shell: true });
  if (status !== 0) process.exit(status ?? 1);
}
