import { Keyboard } from '@capacitor/keyboard';
import { inCurrentZone } from './in-current-zone';

type KeyboardEvent = 'keyboardWillShow' | 'keyboardDidShow' | 'keyboardDidHide';

/** Returns a function that removes the listener. */
export async function onKeyboardEvent(event: KeyboardEvent, callback: () => void): Promise<() => void> {
  const listener = await Keyboard.addListener(event as 'keyboardDidShow', inCurrentZone(callback));
  return () => void listener.remove();
}
