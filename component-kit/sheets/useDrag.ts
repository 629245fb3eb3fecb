import { useLayoutEffect, useRef, useState } from 'react';
import { PanResponder } from 'react-native';
import { ignoreClick } from './ignoreClick';

interface DragHandlers {
  /** `distance` is measured from the start of the touch. */
  onMove: (distance: number) => void;
  onRelease: (distance: number) => void;
  /** Called when another gesture takes over the touch. */
  onCancel: () => void;
}

/** Points. A shorter movement is a press. */
const slack = 10;

/** The touch handlers for a view that can be dragged along one axis. */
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
