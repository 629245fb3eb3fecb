import { placeholder } from '../placeholder';
import type { SetScanDialogProps } from '../workflowTypes';

// Placeholder
export const SetScanDialog = placeholder<SetScanDialogProps>('SetScanDialog');
