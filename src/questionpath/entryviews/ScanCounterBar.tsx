import { placeholder } from '../placeholder';

// Placeholder
export const ScanCounterBar = placeholder<object>('ScanCounterBar');
