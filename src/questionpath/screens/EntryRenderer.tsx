import { placeholder } from '../placeholder';
import type { EntryRendererProps } from '../workflowTypes';

// Placeholder
export const EntryRenderer = placeholder<EntryRendererProps>('EntryRenderer');
