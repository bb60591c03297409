// Capacitor calls this at the end of `cap add` and `cap sync`: it completes the native project that lies there. A second run
// changes nothing, so the project can be thrown away and made anew at any time.
import { completeAndroid } from './android';
import { completeIos } from './ios';
import { readNativeAppConfig } from './native-app-config';

const complete = { android: completeAndroid, ios: completeIos }[process.env['CAPACITOR_PLATFORM_NAME'] ?? ''];
try {
  complete?.(readNativeAppConfig());
} catch (error) {
  console.error(`\n${(error as Error).message}\nThen run: npx cap sync\n`);
  process.exit(1);
}
