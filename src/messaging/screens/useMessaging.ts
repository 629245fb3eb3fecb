import { useEffect, useEffectEvent, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { MessagingState } from '../state/messagingReducer';

/** One field of the messages' state; only its change draws the component anew. */
export function useMessaging<Field extends keyof MessagingState>(field: Field): MessagingState[Field] {
  return useSelector(({ messagingReducer }: RootState) => messagingReducer[field]);
}

export const useCanReadAloud = (): boolean =>
  useSelector(({ config }: RootState) => config.general.textToSpeech === 'Available');

/** Calls the listener after the value has changed, and not for the value that it has at first. */
export function useChange(value: unknown, listener: () => void): void {
  const last = useRef(value);
  const tell = useEffectEvent(listener);
  useEffect(() => {
    if (last.current === value) return;
    last.current = value;
    tell();
  }, [value]);
}
