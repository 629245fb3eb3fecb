/** How a product came to be scanned. */
export enum ProductScanType {
  Planned = 0,
  New = 1,
  PlannedManualScanned = 2,
  NewManualScanned = 3,
  PlannedManualCheckOff = 4,
  PlannedNoCheckOff = 5,
  ScannedNewRemoved = 6,
}
