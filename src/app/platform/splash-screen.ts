import { SplashScreen } from '@capacitor/splash-screen';

export function hideSplashScreen(): void {
  SplashScreen.hide().catch(() => undefined);
}
