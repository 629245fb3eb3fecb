import { placeholder } from '../placeholder';
import type { CommentWithAddButtonProps } from '../workflowTypes';

// Placeholder
export const CommentWithAddButton = placeholder<CommentWithAddButtonProps>('CommentWithAddButton');
