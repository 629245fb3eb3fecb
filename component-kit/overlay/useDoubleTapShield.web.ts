import { useEffect } from 'react';
import type { ViewProps } from 'react-native';
import { doubleTapTime, isWithinReach, reach } from './doubleTap';

const controlOf = (element: Element | null) =>
  element?.closest('button, a, [tabindex="0"], [aria-disabled]') ?? element;

/**
 * A browser determines the clicked element when the finger is lifted. So the position of a tap is covered as soon as
 * something else appears there, until no further touch can belong to the tap.
 */
export function useDoubleTapShield(): ViewProps {
  useEffect(() => {
    let watch: AbortController | undefined;
    const onClick = (click: MouseEvent) => {
      if (isShielded(click)) return;
      watch?.abort();
      // A click with the keyboard has no position.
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
  const cover = () => {
    if (shield.isConnected || (findControl() === control && control?.textContent === text)) return;
    document.body.append(shield);
  };
  const changes = new MutationObserver(cover);
  changes.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });

  const uncover = () => {
    changes.disconnect();
    shield.remove();
  };
  let timer = setTimeout(uncover, doubleTapTime);
  let endedAt = click.timeStamp;
  const whileWatching = { capture: true, signal: watch.signal };
  const onFurtherTouch = (touch: PointerEvent) => {
    clearTimeout(timer);
    // By the clock of the touches: a slow phone handles them late, and its timer may have run out before.
    if (touch.timeStamp - endedAt > doubleTapTime || !isWithinReach(click, touch)) end();
    else cover();
  };
  const onTouchEnd = ({ timeStamp }: PointerEvent) => {
    endedAt = timeStamp;
    timer = setTimeout(uncover, doubleTapTime);
  };
  window.addEventListener('pointerdown', onFurtherTouch, whileWatching);
  window.addEventListener('pointercancel', end, whileWatching);
  window.addEventListener('pointerup', onTouchEnd, whileWatching);

  watch.signal.addEventListener('abort', () => {
    clearTimeout(timer);
    uncover();
  });
  return watch;
}

const shieldId = 'doubleTapShield';

/** Whether the click has hit the shield. Such a touch only prolongs the watch. */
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
  // Does not take the focus from the field of the next question.
  shield.addEventListener('mousedown', (press) => press.preventDefault());
  return shield;
}
