import { Listeners } from '../Listeners';

/** A browser says nothing of its keyboard, but what is left of the page becomes much lower. */
const keyboardShare = 0.25;

let isShown = false;
const listeners = { shown: new Listeners(), hidden: new Listeners() };

window.visualViewport?.addEventListener('resize', () => {
  const { height = 0, scale = 1 } = window.visualViewport ?? {};
  const isShownNow = height * scale < window.innerHeight * (1 - keyboardShare);
  if (isShownNow === isShown) return;
  isShown = isShownNow;
  listeners[isShown ? 'shown' : 'hidden'].tell();
});

export function onKeyboardShown(listener: () => void): () => void {
  return listeners.shown.add(listener);
}

export function onKeyboardHidden(listener: () => void): () => void {
  return listeners.hidden.add(listener);
}

export function hideKeyboard(): void {
  (document.activeElement as HTMLElement | null)?.blur();
}
