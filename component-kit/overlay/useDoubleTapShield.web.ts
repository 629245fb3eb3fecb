import { useEffect } from 'react';
import type { ViewProps } from 'react-native';
import { doubleTapTime, isWithinReach, reach } from './doubleTap';

const controlOf = (element: Element | null) =>
  element?.closest('button, a, [tabindex="0"], [aria-disabled]') ?? element;

/**
 * A browser decides only when the finger lifts what it has clicked. So the place of a tap is covered as soon as
 * something else lies there, until the time for a further touch is over.
 */
export function useDoubleTapShield(): ViewProps {
  useEffect(() => {
    let watch: AbortController | undefined;
    const onClick = (click: MouseEvent) => {
      if (isShielded(click)) return;
      watch?.abort();
      // A click by a key has no place.
      if (click.detail > 0) watch = watchPlaceOf(click);
    };
    window.addEventListener('click', onClick, true);
    return () => {
      window.removeEventListener('click', onClick, true);
      watch?.abort();
    };
  }, []);
  return {};
}

function watchPlaceOf(click: MouseEvent): AbortController {
  const watch = new AbortController();
  const end = () => watch.abort();
  const findControl = () => controlOf(document.elementFromPoint(click.clientX, click.clientY));
  const control = findControl();
  const text = control?.textContent;
  const shield = createShield(click);

  const changes = new MutationObserver(() => {
    if (findControl() === control && control?.textContent === text) return;
    changes.disconnect();
    document.body.append(shield);
  });
  changes.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });

  let timer = setTimeout(end, doubleTapTime);
  const whileWatching = { capture: true, signal: watch.signal };
  const onFurtherTouch = (touch: PointerEvent) => {
    clearTimeout(timer);
    if (!isWithinReach(click, touch)) end();
  };
  window.addEventListener('pointerdown', onFurtherTouch, whileWatching);
  window.addEventListener('pointercancel', end, whileWatching);
  window.addEventListener('pointerup', () => (timer = setTimeout(end, doubleTapTime)), whileWatching);

  watch.signal.addEventListener('abort', () => {
    clearTimeout(timer);
    changes.disconnect();
    shield.remove();
  });
  return watch;
}

const shieldId = 'doubleTapShield';

/** Such a touch does nothing but prolong the watch. */
const isShielded = ({ clientX, clientY }: MouseEvent) =>
  document.elementFromPoint(clientX, clientY)?.id === shieldId;

function createShield({ clientX, clientY }: MouseEvent): HTMLElement {
  const shield = document.createElement('div');
  shield.id = shieldId;
  Object.assign(shield.style, {
    position: 'fixed',
    left: `${clientX - reach}px`,
    top: `${clientY - reach}px`,
    width: `${2 * reach}px`,
    height: `${2 * reach}px`,
  });
  // The field of the next question keeps the focus.
  shield.addEventListener('mousedown', (press) => press.preventDefault());
  return shield;
}
