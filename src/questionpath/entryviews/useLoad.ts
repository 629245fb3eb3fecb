import { useEffect, useEffectEvent, useState } from 'react';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

export type LoadState = 'loading' | 'loaded' | 'failed';

/**
 * Fetches what a question offers, and again when its `source` has changed. The loading also ends when there is nothing,
 * and when it fails.
 */
export function useLoad(load: () => Promise<unknown>, onEnd?: () => void, source?: unknown): LoadState {
  const [state, setState] = useState<LoadState>('loading');
  const start = useEffectEvent(load);
  const end = useEffectEvent((newState: LoadState) => {
    // What is on view stays when it cannot be read again.
    setState((last) => (last === 'loaded' ? last : newState));
    onEnd?.();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the office can change what is on offer
  useEffect(() => {
    let isShown = true;
    start().then(
      () => isShown && end('loaded'),
      (error: unknown) => {
        logger.error(LogFeatures.QUESTIONPATH, 'Entry | nothing could be loaded: ', error);
        if (isShown) end('failed');
      },
    );
    return () => {
      isShown = false;
    };
  }, [source]);
  return state;
}
