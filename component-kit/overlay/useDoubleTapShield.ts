import { useState } from 'react';
import type { GestureResponderEvent, HostInstance, ViewProps } from 'react-native';
import { doubleTapTime, isWithinReach, type Spot } from './doubleTap';

type Drawn = NonNullable<HostInstance['parentElement']>;

interface Tap extends Spot {
  touched: Drawn;
  box: ReturnType<Drawn['getBoundingClientRect']>;
  text: string;
  /** By the clock of the touches, because a slow phone handles the second one late. */
  endedAt?: number;
}

/** Points. A button that moves this little is still the same, as when the number of a stepper gets another digit. */
const slightMove = 16;

/** For the view around all screens. Keeps the further touches of a tap from reaching anything new. */
export function useDoubleTapShield(): ViewProps {
  return useState(createShield)[0];
}

function createShield(): ViewProps {
  let tap: Tap | undefined;
  return {
    onStartShouldSetResponderCapture: ({ nativeEvent, target }: GestureResponderEvent) => {
      const { pageX, pageY, timestamp } = nativeEvent;
      if (typeof target !== 'object' || !target) return false;
      const first = tap;
      const isSoon = first?.endedAt !== undefined && timestamp - first.endedAt <= doubleTapTime;
      const isStray =
        isSoon && isWithinReach(first, nativeEvent) && (hasLeft(first) || liesOver(target, first));
      // A stray touch does not start a new tap, but prolongs the current one.
      if (!isStray) {
        tap = {
          pageX,
          pageY,
          touched: target,
          box: target.getBoundingClientRect(),
          text: target.textContent,
        };
      }
      return isStray;
    },
    onTouchEndCapture: ({ nativeEvent }: GestureResponderEvent) => {
      if (!tap || !isWithinReach(tap, nativeEvent)) return;
      const ended = Object.assign(tap, { endedAt: nativeEvent.timestamp });
      // A slow phone loses touches while it renders the result of a tap. That time is not counted.
      const handledAt = performance.now();
      setTimeout(() => {
        ended.endedAt += performance.now() - handledAt;
      });
    },
  };
}

/** An element that is hidden or removed has no size. */
function hasLeft({ touched, box, text }: Tap): boolean {
  const { x, y, width } = touched.getBoundingClientRect();
  return width === 0 || Math.hypot(x - box.x, y - box.y) > slightMove || touched.textContent !== text;
}

/** Whether the element is in a layer or page that has covered the position of the tap. A neighbouring key is not. */
function liesOver(drawn: Drawn | null, tap: Tap): boolean {
  if (!drawn || drawn.contains(tap.touched)) return false;
  const { left, right, top, bottom } = drawn.getBoundingClientRect();
  const covers = left < tap.pageX && tap.pageX < right && top < tap.pageY && tap.pageY < bottom;
  return covers || liesOver(drawn.parentElement, tap);
}
