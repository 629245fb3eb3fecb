import { useEffect, useEffectEvent } from 'react';
import { onBackKey } from '@/platform/input/backKey';
import { usePageFocus } from './usePageFocus';

/** While something is open within the page, the phone's back key closes that first. Without `onBack` nothing is open. */
export function useBackKey(onBack: (() => void) | undefined): void {
  const isListening = usePageFocus() && onBack !== undefined;
  const close = useEffectEvent(() => {
    onBack?.();
    return true;
  });
  useEffect(() => (isListening ? onBackKey(() => close()) : undefined), [isListening]);
}
