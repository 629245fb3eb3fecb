import { placeholder } from '../placeholder';
import type { CameraTimeoutDialogProps } from '../workflowTypes';

// Placeholder
export const CameraTimeoutDialog = placeholder<CameraTimeoutDialogProps>('CameraTimeoutDialog');
