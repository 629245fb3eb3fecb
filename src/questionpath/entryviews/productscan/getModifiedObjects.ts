import type { ProductItem } from '@/planningstore/planningItems';
import type { ScanRecord } from '@/questionpath/state/setScanReducer';

/** The flag of products that were added in the vehicle. */
const unplannedFlag = 18;

/**
 * The products as the scan list shows them. The activity's forms say which are done. The list on screen can be a moment
 * ahead of them, and is all there is where a path has no such form.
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
