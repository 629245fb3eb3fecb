import { placeholder } from '../placeholder';
import type { ManualBarcodeEntrySheetProps } from '../workflowTypes';

// Placeholder
export const ManualBarcodeEntrySheet = placeholder<ManualBarcodeEntrySheetProps>('ManualBarcodeEntrySheet');
