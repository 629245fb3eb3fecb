/*
 * Feeds touches with chosen places and times into the phone's shield and checks which of them
 * reach their target. The elements carry made-up boxes, and small helpers move, add or relabel
 * some between two touches. One finger keeps one shield, so that it remembers the touch before.
 */
import { renderHook } from '@testing-library/react';
import type { GestureResponderEvent } from 'react-native';
import { expect, it, vi } from 'vitest';

// The variant for phones. The one for browsers needs a real layout, and is tested in e2e/doubleTap.spec.ts.
const { useDoubleTapShield } =
  await vi.importActual<typeof import('./useDoubleTapShield')>('./useDoubleTapShield.ts');

function draw(parent: Element, x: number, y: number, width: number, height: number): HTMLElement {
  const element = parent.appendChild(document.createElement('div'));
  element.getBoundingClientRect = () => new DOMRect(x, y, width, height);
  return element;
}

/** Two keys side by side. The first touch is near their common edge. */
function drawKeypad() {
  const screen = draw(document.createElement('div'), 0, 0, 400, 800);
  const page = draw(screen, 0, 0, 400, 800);
  return { screen, page, key: draw(page, 100, 100, 50, 50), neighbour: draw(page, 150, 100, 50, 50) };
}
type Keypad = ReturnType<typeof drawKeypad>;

const move = (element: Element, box: DOMRect) => Object.assign(element, { getBoundingClientRect: () => box });
const nextPage = ({ screen, key }: Keypad) => {
  move(key, new DOMRect());
  return draw(screen, 0, 0, 400, 800);
};
const nextRow = ({ key, neighbour }: Keypad) => {
  // The key goes up by 60 points, while the neighbour that gets the touch stays.
  move(key, new DOMRect(100, 40, 50, 50));
  return neighbour;
};
const dialog = ({ screen }: Keypad) => draw(draw(screen, 0, 0, 400, 800), 150, 100, 50, 50);
const newLabel = ({ key }: Keypad) => Object.assign(key, { textContent: 'Confirm' });

/** The driver's finger. Returns for each touch whether it reaches the element below it. */
function drawFinger() {
  const shield = renderHook(useDoubleTapShield).result.current;
  return (target: Element, x: number, from: number) => {
    const touch = (timestamp: number) =>
      ({ target, nativeEvent: { pageX: x, pageY: 120, timestamp } }) as unknown as GestureResponderEvent;
    // A true here means that the shield claims the touch, so the element below does not get it.
    const isTaken = shield.onStartShouldSetResponderCapture?.(touch(from));
    // Sent for a claimed touch too, because the pause is counted from the end of the last one.
    shield.onTouchEndCapture?.(touch(from + 100));
    return !isTaken;
  };
}

it.each<[string, (keypad: Keypad) => Element, { after?: number; pageX?: number }, boolean]>([
  ['the same key', ({ key }) => key, { pageX: 140 }, true],
  ['the neighbouring key', ({ neighbour }) => neighbour, {}, true],
  ['a key that says something else now', newLabel, { pageX: 140 }, false],
  ['the next page', nextPage, {}, false],
  ['a row that has moved up', nextRow, {}, false],
  ['the button of a dialog, beside the first touch', dialog, {}, false],
  ['the next page, after a look at it', nextPage, { after: 550 }, true],
  ['the next page, somewhere else', nextPage, { pageX: 300 }, true],
])('a second touch on %s', (_, change, { after = 350, pageX = 160 }, counts) => {
  const touch = drawFinger();
  const keypad = drawKeypad();
  expect(touch(keypad.key, 140, 0)).toBe(true);
  // The first touch ends at 100, so "after" is the pause between both: 350 is within the 500 of
  // doubleTapTime, 550 is not. The default place, 160, is 20 points from the first touch and
  // within the reach of 48, while 300 is 160 points away.
  expect(touch(change(keypad), pageX, 100 + after)).toBe(counts);
});

it('the time in which a slow phone draws the next page does not count', async () => {
  const clock = vi.spyOn(performance, 'now').mockReturnValue(0);
  const touch = drawFinger();
  const keypad = drawKeypad();
  touch(keypad.key, 140, 0);
  const page = nextPage(keypad);
  clock.mockReturnValue(900);
  await new Promise((resolve) => setTimeout(resolve));
  // The first touch ended at 100, so the second comes 1100 later; less the 900 of drawing, 200
  // remain, too few. It ends at 1300, and the third comes 700 after that.
  expect([touch(page, 140, 1200), touch(page, 140, 2000)]).toEqual([false, true]);
  clock.mockRestore();
});

it('a finger that taps on and on reaches the next page only after a pause', () => {
  const touch = drawFinger();
  const keypad = drawKeypad();
  touch(keypad.key, 140, 0);
  const page = nextPage(keypad);
  // Four touches start 200 after the end of the one before. The one at 900 is already 800 after
  // the first touch, but the swallowed ones prolong the wait. The last comes after a pause of 600.
  expect([300, 600, 900, 1200, 1900].map((from) => touch(page, 140, from))).toEqual([
    ...[false, false, false, false],
    true,
  ]);
});
