// Completes the generated native project. Capacitor runs this at the end of `cap add` and `cap sync`. A second run changes nothing, and
// the project can be deleted and generated again at any time.
import { completeAndroid } from './android';
import { completeIos } from './ios';
import { readNativeAppConfig } from './native-app-config';

const completeProject = { android: completeAndroid, ios: completeIos }[process.env['CAPACITOR_PLATFORM_NAME'] ?? ''];
try {
  completeProject?.(readNativeAppConfig());
} catch (error) {
  console.error(`\n${(error as Error).message}\nThen run: npx cap sync\n`);
  process.exit(1);
}
