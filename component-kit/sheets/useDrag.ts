import { useLayoutEffect, useRef, useState } from 'react';
import { PanResponder } from 'react-native';
import { ignoreClick } from './ignoreClick';

interface DragHandlers {
  /** The distance from where the finger came down. */
  onMove: (distance: number) => void;
  onRelease: (distance: number) => void;
  /** Another gesture took the touch over. */
  onCancel: () => void;
}

/** A drag begins with a movement of more than this, so that presses on the same spot keep working. */
const slack = 10;

/** The touch handlers of a view that is dragged along one axis. */
export function useDrag(axis: 'dx' | 'dy', handlers: DragHandlers) {
  const latest = useRef(handlers);
  useLayoutEffect(() => {
    latest.current = handlers;
  });
  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, gesture) => Math.abs(gesture[axis]) > slack,
      onPanResponderTerminationRequest: () => true,
      onPanResponderMove: (_, gesture) => latest.current.onMove(gesture[axis]),
      onPanResponderRelease: (_, gesture) => {
        ignoreClick();
        latest.current.onRelease(gesture[axis]);
      },
      onPanResponderTerminate: () => latest.current.onCancel(),
    }),
  );
  return responder.panHandlers;
}
