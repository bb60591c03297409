import { Keyboard } from '@capacitor/keyboard';
import { heard } from './heard';

type KeyboardEvent = 'keyboardWillShow' | 'keyboardDidShow' | 'keyboardDidHide';

/** Calls back on an event of the phone's on-screen keyboard. The answer ends it. */
export async function onKeyboard(event: KeyboardEvent, happened: () => void): Promise<() => void> {
  const listener = await Keyboard.addListener(event as 'keyboardDidShow', heard(happened));
  return () => void listener.remove();
}
