import { Listeners } from '../Listeners';

/** A browser does not report its keyboard, but the visible part of the page becomes lower by at least this share. */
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
