import { useEffect } from 'react';
import { CodeOnDemand, useModule } from '@/core/screens/CodeOnDemand';

/**
 * What a driver drags and pinches. Its libraries are as large as all his other pages together, so it is loaded right
 * after them, while there is still a network.
 */
export const gesturesOnDemand = new CodeOnDemand(() => import('./gestureParts'));

export function useGestureParts() {
  useEffect(() => void gesturesOnDemand.load(), []);
  return useModule(gesturesOnDemand);
}
