import { ProductScanType } from '../../forms/ProductScanType';
import type { ScanRecord } from '../../state/setScanReducer';

/** What it means that the driver checks a product off by hand, or takes it back. */
export function getProductScanType({ isPlanned, completed }: ScanRecord): ProductScanType | undefined {
  if (isPlanned) return completed ? ProductScanType.PlannedNoCheckOff : ProductScanType.PlannedManualCheckOff;
  return completed ? undefined : ProductScanType.ScannedNewRemoved;
}
