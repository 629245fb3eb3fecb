import type { ProductItem } from '@/planningstore/planningItems';
import type { ScanRecord } from '@/questionpath/state/setScanReducer';

/** The flag of products that were added in the vehicle. */
const unplannedFlag = 18;

/** The products as the scan list shows them. What was done stays done. */
export function getModifiedObjects(
  products: readonly ProductItem[],
  current: readonly ScanRecord[],
): ScanRecord[] {
  const done = new Map(current.map(({ planningId, completed }) => [planningId, completed]));
  return products
    .map(({ displayText, comment, tI_Flags, planningId, shownToUser }) => ({
      barcode: displayText ?? '',
      desc: comment ?? '',
      completed: done.get(planningId),
      isPlanned: tI_Flags !== unplannedFlag,
      planningId,
      shownToUser,
    }))
    .filter(({ isPlanned, shownToUser }) => isPlanned || shownToUser !== 0);
}
