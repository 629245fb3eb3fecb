import { useEffect, useEffectEvent, useState } from 'react';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

export type LoadState = 'loading' | 'loaded' | 'failed';

/**
 * Loads the items that a question offers, and loads them again when `source` changes. Also "loaded" when there are
 * none.
 */
export function useLoad(load: () => Promise<unknown>, onEnd?: () => void, source?: unknown): LoadState {
  const [state, setState] = useState<LoadState>('loading');
  const start = useEffectEvent(load);
  const end = useEffectEvent((newState: LoadState) => {
    // Items on screen stay when they cannot be loaded again.
    setState((last) => (last === 'loaded' ? last : newState));
    onEnd?.();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the office can change the items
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
