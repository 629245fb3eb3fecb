import { useEffect } from 'react';
import { CodeOnDemand, useModule } from '@/core/screens/CodeOnDemand';

/**
 * The parts that the driver drags and pinches. Their libraries are as large as all his other pages together, so they
 * are loaded right after those, while there is still a network.
 */
export const gesturesOnDemand = new CodeOnDemand(() => import('./gestureParts'));

export function useGestureParts() {
  useEffect(() => void gesturesOnDemand.load(), []);
  return useModule(gesturesOnDemand);
}
