import { placeholder } from '../placeholder';
import type { ConfirmDialogProps } from '../workflowTypes';

// Placeholder
export const ConfirmDialog = placeholder<ConfirmDialogProps>('ConfirmDialog');
