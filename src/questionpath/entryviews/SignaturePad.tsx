import { placeholder } from '../placeholder';
import type { SignaturePadProps } from '../workflowTypes';

// Placeholder
export const SignaturePad = placeholder<SignaturePadProps>('SignaturePad');
