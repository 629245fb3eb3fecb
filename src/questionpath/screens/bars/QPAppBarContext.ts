import { createContext } from 'react';
import type { QPAppBarContextValue } from '@/questionpath/workflowTypes';

/** Outside the runner there is no app bar to take over. */
export const QPAppBarContext = createContext<QPAppBarContextValue>({
  showAppBar: false,
  setShowAppBar: () => undefined,
});
