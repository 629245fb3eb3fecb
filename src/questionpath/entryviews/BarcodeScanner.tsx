import { placeholder } from '../placeholder';
import type { BarcodeScannerProps } from '../workflowTypes';

// Placeholder
export const BarcodeScanner = placeholder<BarcodeScannerProps>('BarcodeScanner');
