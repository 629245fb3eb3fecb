import { useEffect, useEffectEvent } from 'react';
import { onBackKey } from '@/platform/input/backKey';
import { usePageFocus } from './usePageFocus';

/** Lets the phone's back key first close a part of the page that is open. Without `onBack` nothing is open. */
export function useBackKey(onBack: (() => void) | undefined): void {
  const isListening = usePageFocus() && onBack !== undefined;
  const close = useEffectEvent(() => {
    onBack?.();
    return true;
  });
  useEffect(() => (isListening ? onBackKey(() => close()) : undefined), [isListening]);
}
