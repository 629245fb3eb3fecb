import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { BufferMaps } from './bufferTexts';

export function useBuffers(): BufferMaps {
  const intBuffers = useSelector(({ questionPath }: RootState) => questionPath.intBuffers);
  const doubleBuffers = useSelector(({ questionPath }: RootState) => questionPath.doubleBuffers);
  const stringBuffers = useSelector(({ questionPath }: RootState) => questionPath.stringBuffers);
  return useMemo(
    () => ({ intBuffers, doubleBuffers, stringBuffers }),
    [intBuffers, doubleBuffers, stringBuffers],
  );
}
