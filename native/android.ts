import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import { change, writeOrRemove } from './change';
import { GOOGLE_PLUGINS, googleFile, type Owner } from './owner';

/** The in-app browser runs on no older one. */
export const MIN_SDK = 26;

/** Our sources name the app by the id that it had first. */
const ours = (file: string, { appId }: Pick<Owner, 'appId'>) =>
  readFileSync(`native/android/${file}`, 'utf8').replaceAll('com.zorvani.app', appId);

/** Our manifest, with a line for each host. */
export const manifest = (owner: Pick<Owner, 'appId' | 'hosts'>): string =>
  ours('AndroidManifest.xml', owner).replace(/^.*\$\{webHost\}.*\n/m, (line) =>
    owner.hosts.map((host) => line.replace('${webHost}', host)).join(''),
  );

export function completeAndroid(owner: Owner): void {
  const app = 'android/app';
  writeOrRemove(`${app}/google-services.json`, googleFile('google-services.json', owner));

  // the build merges these with the project's own, which stay as they are
  for (const kind of ['debug', 'release']) {
    cpSync('native/android/res', `${app}/src/${kind}/res`, { recursive: true });
    writeFileSync(`${app}/src/${kind}/AndroidManifest.xml`, manifest(owner));
  }
  const folder = owner.appId.replaceAll('.', '/');
  writeFileSync(`${app}/src/main/java/${folder}/MainActivity.java`, ours('MainActivity.java', owner));

  change('android/variables.gradle', [[/minSdkVersion = \d+/, `minSdkVersion = ${MIN_SDK}`]]);
  change(`${app}/build.gradle`, [
    [/versionCode .*/, `versionCode ${owner.build}`],
    [/versionName .*/, `versionName "${owner.version}"`],
  ]);
  if (owner.trial) {
    const file = `${app}/src/main/assets/capacitor.plugins.json`;
    const plugins: { classpath: string }[] = JSON.parse(readFileSync(file, 'utf8'));
    const kept = plugins.filter(({ classpath }) => !GOOGLE_PLUGINS.test(classpath));
    writeFileSync(file, JSON.stringify(kept, null, '\t'));
  }
}
