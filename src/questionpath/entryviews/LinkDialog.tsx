import { placeholder } from '../placeholder';
import type { LinkDialogProps } from '../workflowTypes';

// Placeholder
export const LinkDialog = placeholder<LinkDialogProps>('LinkDialog');
