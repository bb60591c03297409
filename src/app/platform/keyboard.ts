import { Keyboard } from '@capacitor/keyboard';
import { inCurrentZone } from './in-current-zone';

type KeyboardEvent = 'keyboardWillShow' | 'keyboardDidShow' | 'keyboardDidHide';

/** Calls back on an event of the phone's on-screen keyboard. The answer ends it. */
export async function onKeyboardEvent(event: KeyboardEvent, happened: () => void): Promise<() => void> {
  const listener = await Keyboard.addListener(event as 'keyboardDidShow', inCurrentZone(happened));
  return () => void listener.remove();
}
