import { useEffect, useEffectEvent, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { chatLog } from '@/chat/chatLog';
import type { ConversationsState } from '@/chat/state/conversationsState';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { RootState } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';

/** One value of the chat's state. The component is drawn anew only when this value changes. */
export function useChatState<Value>(select: (chat: ConversationsState) => Value): Value {
  return useSelector(({ conversations }: RootState) => select(conversations));
}

export const useIsOnline = (): boolean => useSelector(({ device }: RootState) => device.isConnected === true);

export interface Delay {
  /** Plans the step, and drops the one that still waits. */
  start(step: () => void): void;
  cancel(): void;
}

/** A timer that starts anew at every `start`, and ends with the screen. */
export function useDelay(milliseconds: number): Delay {
  const delay = useMemo(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const cancel = () => clearTimeout(timer);
    const start = (step: () => void) => {
      cancel();
      timer = setTimeout(step, milliseconds);
    };
    return { start, cancel };
  }, [milliseconds]);
  useEffect(() => delay.cancel, [delay]);
  return delay;
}

/** Runs the step whenever the page comes into view. */
export function useOnFocus(step: () => void): void {
  const isFocused = usePageFocus();
  const run = useEffectEvent(step);
  useEffect(() => {
    if (isFocused) run();
  }, [isFocused]);
}

/** Runs a step that the screen does not wait for. A failure goes into the log. */
export async function attempt(name: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    chatLog.error(` ${name} exception |`, failureText(error));
  }
}
