import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { MessagingState } from '../state/messagingReducer';

/** One field of the messages' state. The component is drawn anew only when it changes. */
export function useMessaging<Field extends keyof MessagingState>(field: Field): MessagingState[Field] {
  return useSelector(({ messagingReducer }: RootState) => messagingReducer[field]);
}

export const useCanReadAloud = (): boolean =>
  useSelector(({ config }: RootState) => config.general.textToSpeech === 'Available');

/** Calls the listener whenever the value changes, but not for the first value. */
export function useChange(value: unknown, listener: () => void): void {
  const last = useRef(value);
  const tell = useEffectEvent(listener);
  useEffect(() => {
    if (last.current === value) return;
    last.current = value;
    tell();
  }, [value]);
}
