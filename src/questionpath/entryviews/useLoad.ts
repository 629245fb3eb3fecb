import { useEffect, useEffectEvent, useState } from 'react';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

export type LoadState = 'loading' | 'loaded' | 'failed';

/** Fetches what a question offers. The loading also ends when there is nothing, and when it fails. */
export function useLoad(load: () => Promise<unknown>, onEnd?: () => void): LoadState {
  const [state, setState] = useState<LoadState>('loading');
  const start = useEffectEvent(load);
  const end = useEffectEvent((newState: LoadState) => {
    setState(newState);
    onEnd?.();
  });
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
  }, []);
  return state;
}
