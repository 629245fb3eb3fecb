const listeners = { shown: new Set<() => void>(), hidden: new Set<() => void>() };

/** For tests: the keyboard comes up or goes down. */
export function setKeyboardShown(isShown: boolean): void {
  for (const listener of [...listeners[isShown ? 'shown' : 'hidden']]) listener();
}

export function onKeyboardShown(listener: () => void): () => void {
  listeners.shown.add(listener);
  return () => listeners.shown.delete(listener);
}

export function onKeyboardHidden(listener: () => void): () => void {
  listeners.hidden.add(listener);
  return () => listeners.hidden.delete(listener);
}

export function hideKeyboard(): void {
  setKeyboardShown(false);
}
