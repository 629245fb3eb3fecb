import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { Message } from '@/messaging/state/Message';

/** The place in the view at which a message is shown: 0 is the top, 1 the bottom. */
export const edges = { top: 0, middle: 0.5, bottom: 1 } as const;

/** Milliseconds without movement after which the driver counts as looking at the list. */
const restTime = 200;
/** Milliseconds in which a list that has just loaded is moved back to the place where it opened. */
const startTime = 120;

export interface Rest {
  /** Distance from the end of the list, in points. */
  distance: number;
  /** The position of the newest message whose lower end is on view. */
  newest: number;
}

/** Points of a row that may be hidden: the room below its bubble, and rounding. */
const slack = 10;

function lastEnded(list: FlashListRef<Message>): number {
  const end = list.getAbsoluteLastScrollOffset() + list.getWindowSize().height - list.getFirstItemOffset();
  let { endIndex } = list.computeVisibleIndices();
  for (let row = list.getLayout(endIndex); row && row.y + row.height > end + slack; ) {
    endIndex -= 1;
    row = list.getLayout(endIndex);
  }
  return endIndex;
}

/**
 * Scrolls the list to positions of the state, which count from the newest message, while the list is drawn from the
 * oldest. `onRest` is called only when the list has come to rest: it passes many messages that nobody has seen.
 */
export function useListPlace(count: number, onRest: (rest: Rest) => void) {
  const list = useRef<FlashListRef<Message>>(null);
  const distance = useRef(0);
  const journeys = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [isLoaded, setLoaded] = useState(false);
  const latest = useRef({ count, onRest, isLoaded });
  useEffect(() => {
    latest.current = { count, onRest, isLoaded };
  });
  useEffect(() => () => clearTimeout(timer.current), []);

  const awaitRest = () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      if (!list.current || !latest.current.isLoaded || journeys.current > 0) return;
      const newest = latest.current.count - 1 - lastEnded(list.current);
      latest.current.onRest({ distance: distance.current, newest });
    }, restTime);
  };

  const travel = async (failureText: string, move: (view: FlashListRef<Message>) => unknown) => {
    journeys.current += 1;
    try {
      if (list.current) await move(list.current);
    } catch (error) {
      logger.error(LogFeatures.MESSAGING, `MessagesListBlock | ${failureText}`, error);
    }
    journeys.current -= 1;
    awaitRest();
  };

  return {
    isLoaded,
    awaitRest,
    scrollToEnd: () => travel('Scroll ', (view) => view.scrollToEnd({ animated: false })),
    scrollTo: (position: number, viewPosition: number, animated: boolean, failureText = 'Scroll ') =>
      travel(failureText, (view) =>
        view.scrollToIndex({ index: count - 1 - position, viewPosition, animated }),
      ),
    listProps: {
      ref: list,
      onLoad: () => void setTimeout(() => setLoaded(true), startTime),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        const { contentSize, layoutMeasurement, contentOffset } = nativeEvent;
        distance.current = contentSize.height - layoutMeasurement.height - contentOffset.y;
        awaitRest();
      },
    },
  };
}
