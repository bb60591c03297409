import { Keyboard } from '@capacitor/keyboard';
import { inCurrentZone } from './in-current-zone';

type KeyboardEventName = 'keyboardWillShow' | 'keyboardDidShow' | 'keyboardDidHide';

/** Returns a function that removes the listener. */
export async function onKeyboardEvent(event: KeyboardEventName, callback: () => void): Promise<() => void> {
  const listener = await Keyboard.addListener(event as 'keyboardDidShow', inCurrentZone(callback));
  return () => void listener.remove();
}
