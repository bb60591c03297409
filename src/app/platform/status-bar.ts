import { StatusBar, Style } from '@capacitor/status-bar';

/** Colours the phone's status bar, dark text on it. A phone that can't leaves it as it is. */
export async function colourStatusBar(colour: string): Promise<void> {
  try {
    await StatusBar.setBackgroundColor({ color: colour });
    await StatusBar.setStyle({ style: Style.Light });
  } catch {
    // the bar stays as it was
  }
}

/** The page begins below the status bar, not under it. */
export async function disableStatusBarOverlay(): Promise<void> {
  await StatusBar.setOverlaysWebView({ overlay: false }).catch(() => undefined);
}
