import type { ProductItem } from '@/planningstore/planningItems';
import type { ScanRecord } from '@/questionpath/state/setScanReducer';

/** The flag of products that the driver has added. */
const unplannedFlag = 18;

/**
 * The products as the scan list shows them. The list on screen says which are done, because it can be a moment ahead of
 * the forms; for a product that is not on it, the forms do.
 */
export function getModifiedObjects(
  products: readonly ProductItem[],
  current: readonly ScanRecord[],
  isRecordedAsDone?: (planningId: number) => boolean,
): ScanRecord[] {
  const done = new Map(current.map(({ planningId, completed }) => [planningId, completed]));
  return products
    .map(({ displayText, comment, tI_Flags, planningId, shownToUser }) => ({
      barcode: displayText ?? '',
      desc: comment ?? '',
      completed: done.get(planningId) ?? isRecordedAsDone?.(planningId) ?? false,
      isPlanned: tI_Flags !== unplannedFlag,
      planningId,
      shownToUser,
    }))
    .filter(({ isPlanned, shownToUser }) => isPlanned || shownToUser !== 0);
}
