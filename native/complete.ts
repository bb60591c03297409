// Completes the generated native project. Capacitor runs this at the end of `cap add` and `cap sync`. A second run changes nothing, and
// the project can be deleted and generated again at any time.
import { completeAndroid } from './android';
import { completeIos } from './ios';
import { readNativeAppConfig } from './native-app-config';

const completeProject = { android: completeAndroid, ios: completeIos }[process.env['CAPACITOR_PLATFORM_NAME'] ?? ''];
try {
  if (completeProject) {
    const config = readNativeAppConfig();
    completeProject(config);
    if (config.trial)
      console.log(
        '\nThis app is a trial, without push messages and analytics. For the stores, remove "trial" from settings.json.\n',
      );
  }
} catch (error) {
  console.error(`\n${(error as Error).message}\nThen run: npm run build, and npx cap sync\n`);
  process.exit(1);
}
