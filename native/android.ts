import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import { replaceInFile, writeOrRemove } from './edit-file';
import { GOOGLE_PLUGINS, googleFile, type NativeAppConfig } from './native-app-config';

/** The in-app browser runs on no older one. */
export const MIN_ANDROID_SDK = 26;

/** Our sources name the app by the id that it had first. */
const ours = (file: string, { appId }: Pick<NativeAppConfig, 'appId'>) =>
  readFileSync(`native/android/${file}`, 'utf8').replaceAll('com.zorvani.app', appId);

/** Our manifest, with a line for each host. */
export const manifest = (facts: Pick<NativeAppConfig, 'appId' | 'hosts'>): string =>
  ours('AndroidManifest.xml', facts).replace(/^.*\$\{webHost\}.*\n/m, (line) =>
    facts.hosts.map((host) => line.replace('${webHost}', host)).join(''),
  );

export function completeAndroid(facts: NativeAppConfig): void {
  const app = 'android/app';
  writeOrRemove(`${app}/google-services.json`, googleFile('google-services.json', facts));

  // the build merges these with the project's own, which stay as they are
  for (const kind of ['debug', 'release']) {
    cpSync('native/android/res', `${app}/src/${kind}/res`, { recursive: true });
    writeFileSync(`${app}/src/${kind}/AndroidManifest.xml`, manifest(facts));
  }
  const folder = facts.appId.replaceAll('.', '/');
  writeFileSync(`${app}/src/main/java/${folder}/MainActivity.java`, ours('MainActivity.java', facts));

  replaceInFile('android/variables.gradle', [[/minSdkVersion = \d+/, `minSdkVersion = ${MIN_ANDROID_SDK}`]]);
  replaceInFile(`${app}/build.gradle`, [
    [/versionCode .*/, `versionCode ${facts.build}`],
    [/versionName .*/, `versionName "${facts.version}"`],
  ]);
  if (facts.trial) {
    const file = `${app}/src/main/assets/capacitor.plugins.json`;
    const plugins: { classpath: string }[] = JSON.parse(readFileSync(file, 'utf8'));
    const kept = plugins.filter(({ classpath }) => !GOOGLE_PLUGINS.test(classpath));
    writeFileSync(file, JSON.stringify(kept, null, '\t'));
  }
}
