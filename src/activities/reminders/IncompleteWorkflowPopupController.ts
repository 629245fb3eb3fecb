import { notBuilt } from '../../core/notBuilt';

/** Reminds a driver who has left a workflow half done. */
export const IncompleteWorkflowPopupController = {
  start: async (): Promise<void> => notBuilt('IncompleteWorkflowPopupController'),
  stop: async (_reason?: string): Promise<void> => notBuilt('IncompleteWorkflowPopupController'),
};
