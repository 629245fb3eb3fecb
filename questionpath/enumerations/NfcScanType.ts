/** How NFC tags are scanned. */
export enum NfcScanType {
  SingleScanVisible = 0,
  SingleScanHidden = 1,
  MultipleScans = 2,
}
