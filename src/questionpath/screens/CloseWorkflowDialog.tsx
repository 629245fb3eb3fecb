import { placeholder } from '../placeholder';
import type { CloseWorkflowDialogProps } from '../workflowTypes';

// Placeholder
export const CloseWorkflowDialog = placeholder<CloseWorkflowDialogProps>('CloseWorkflowDialog');
