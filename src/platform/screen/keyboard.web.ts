/** A browser says nothing of its keyboard, but what is left of the page becomes much lower. */
const keyboardShare = 0.25;

let isShown = false;
const listeners = { shown: new Set<() => void>(), hidden: new Set<() => void>() };

window.visualViewport?.addEventListener('resize', () => {
  const { height = 0, scale = 1 } = window.visualViewport ?? {};
  const isShownNow = height * scale < window.innerHeight * (1 - keyboardShare);
  if (isShownNow === isShown) return;
  isShown = isShownNow;
  for (const listener of [...listeners[isShown ? 'shown' : 'hidden']]) listener();
});

export function onKeyboardShown(listener: () => void): () => void {
  listeners.shown.add(listener);
  return () => listeners.shown.delete(listener);
}

export function onKeyboardHidden(listener: () => void): () => void {
  listeners.hidden.add(listener);
  return () => listeners.hidden.delete(listener);
}

export function hideKeyboard(): void {
  (document.activeElement as HTMLElement | null)?.blur();
}
