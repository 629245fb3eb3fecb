import { placeholder } from '../placeholder';
import type { QPModalDialogProps } from '../workflowTypes';

// Placeholder
export const QPModalDialog = placeholder<QPModalDialogProps>('QPModalDialog');
