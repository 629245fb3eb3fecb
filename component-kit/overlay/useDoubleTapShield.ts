import { useState } from 'react';
import type { GestureResponderEvent, HostInstance, ViewProps } from 'react-native';
import { doubleTapTime, isWithinReach, type Spot } from './doubleTap';

type Drawn = NonNullable<HostInstance['parentElement']>;

interface Tap extends Spot {
  touched: Drawn;
  box: ReturnType<Drawn['getBoundingClientRect']>;
  text: string;
  /** By the clock of the touches: a slow phone hears late of the second one. */
  endedAt?: number;
}

/** A stepper's button makes room for one more digit, and is still the same button. */
const slightMove = 16;

/** For the view around all screens, which then takes the further touches of a tap away from anything new. */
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
      // A stray touch only prolongs the tap that it belongs to.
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
      // While a slow phone draws what the tap has brought, touches on what was there before are lost. That time does
      // not count.
      const handledAt = performance.now();
      setTimeout(() => {
        ended.endedAt += performance.now() - handledAt;
      });
    },
  };
}

/** What is hidden or taken away has no size. */
function hasLeft({ touched, box, text }: Tap): boolean {
  const { x, y, width } = touched.getBoundingClientRect();
  return width === 0 || Math.hypot(x - box.x, y - box.y) > slightMove || touched.textContent !== text;
}

/** Whether it belongs to a layer or a page that has covered the place of the tap. A neighbouring key does not. */
function liesOver(drawn: Drawn | null, tap: Tap): boolean {
  if (!drawn || drawn.contains(tap.touched)) return false;
  const { left, right, top, bottom } = drawn.getBoundingClientRect();
  const covers = left < tap.pageX && tap.pageX < right && top < tap.pageY && tap.pageY < bottom;
  return covers || liesOver(drawn.parentElement, tap);
}
