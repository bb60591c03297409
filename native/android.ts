import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import { replaceInFile, writeOrRemove } from './edit-file';
import { GOOGLE_PLUGINS, googleFile, type NativeAppConfig } from './native-app-config';

/** Lowest version that the in-app browser supports. */
export const MIN_ANDROID_SDK = 26;

/** Returns one of our Android sources, with the id of the app. */
const readSource = (file: string, { appId }: Pick<NativeAppConfig, 'appId'>) =>
  readFileSync(`native/android/${file}`, 'utf8').replaceAll('com.zorvani.app', appId);

/** Returns our manifest, with a line for each host and each scheme whose links open in the app. */
export const manifest = (config: Pick<NativeAppConfig, 'appId' | 'hosts' | 'linkScheme'>): string =>
  readSource('AndroidManifest.xml', config)
    .replace(/^.*\$\{webHost\}.*\n/m, (line) => config.hosts.map((host) => line.replace('${webHost}', host)).join(''))
    .replace(/^.*"apptwitter".*\n/m, (line) =>
      config.linkScheme ? line + line.replace('apptwitter', config.linkScheme) : line,
    );

export function completeAndroid(config: NativeAppConfig): void {
  const app = 'android/app';
  writeOrRemove(`${app}/google-services.json`, googleFile('google-services.json', config));

  // the build merges these files with those of the project, which remain unchanged
  for (const buildType of ['debug', 'release']) {
    cpSync('native/android/res', `${app}/src/${buildType}/res`, { recursive: true });
    writeFileSync(`${app}/src/${buildType}/AndroidManifest.xml`, manifest(config));
  }
  const folder = config.appId.replaceAll('.', '/');
  writeFileSync(`${app}/src/main/java/${folder}/MainActivity.java`, readSource('MainActivity.java', config));

  replaceInFile('android/variables.gradle', [[/minSdkVersion = \d+/, `minSdkVersion = ${MIN_ANDROID_SDK}`]]);
  replaceInFile(`${app}/build.gradle`, [
    [/versionCode .*/, `versionCode ${config.build}`],
    [/versionName .*/, `versionName "${config.version}"`],
  ]);
  if (config.trial) {
    const file = `${app}/src/main/assets/capacitor.plugins.json`;
    const plugins: { classpath: string }[] = JSON.parse(readFileSync(file, 'utf8'));
    const allowedPlugins = plugins.filter(({ classpath }) => !GOOGLE_PLUGINS.test(classpath));
    writeFileSync(file, JSON.stringify(allowedPlugins, null, '\t'));
  }
}
