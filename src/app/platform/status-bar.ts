import { StatusBar, Style } from '@capacitor/status-bar';

/** Sets the colour of the phone's status bar, such as "#339900", with dark text on it, if the phone supports that. */
export async function colourStatusBar(colour: string): Promise<void> {
  try {
    await StatusBar.setBackgroundColor({ color: colour });
    await StatusBar.setStyle({ style: Style.Light });
  } catch {
    // not supported
  }
}

/** Keeps the status bar from covering the top of the pages. */
export async function disableStatusBarOverlay(): Promise<void> {
  await StatusBar.setOverlaysWebView({ overlay: false }).catch(() => undefined);
}
