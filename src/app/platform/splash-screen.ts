import { SplashScreen } from '@capacitor/splash-screen';

export function hideSplashScreen(): void {
  SplashScreen.hide({ fadeOutDuration: 150 }).catch(() => undefined);
}
