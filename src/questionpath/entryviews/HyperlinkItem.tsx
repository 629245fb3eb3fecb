import { placeholder } from '../placeholder';
import type { HyperlinkItemProps } from '../workflowTypes';

// Placeholder
export const HyperlinkItem = placeholder<HyperlinkItemProps>('HyperlinkItem');
