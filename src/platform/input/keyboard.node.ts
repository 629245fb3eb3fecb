import { Listeners } from '../Listeners';

const listeners = { shown: new Listeners(), hidden: new Listeners() };

/** For tests: the keyboard opens or closes. */
export function setKeyboardShown(isShown: boolean): void {
  listeners[isShown ? 'shown' : 'hidden'].tell();
}

export function onKeyboardShown(listener: () => void): () => void {
  return listeners.shown.add(listener);
}

export function onKeyboardHidden(listener: () => void): () => void {
  return listeners.hidden.add(listener);
}

export function hideKeyboard(): void {
  setKeyboardShown(false);
}
