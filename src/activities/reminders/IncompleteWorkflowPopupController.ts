import { notBuilt } from '../../core/notBuilt';

/** Reminds a driver who has left a workflow half done. */
export const IncompleteWorkflowPopupController = {
  start: async (): Promise<void> => notBuilt('IncompleteWorkflowPopupController'),
  stop: async (_reason?: string): Promise<void> => notBuilt('IncompleteWorkflowPopupController'),
  /** Times the next reminder from now, if one was to come. */
  restart: async (): Promise<void> => notBuilt('IncompleteWorkflowPopupController'),
};
