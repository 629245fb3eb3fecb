/** What the camera scanner is doing. */
export enum BarcodeScanState {
  idle = 0,
  scanning = 1,
  ended = 2,
  ManualEntry = 3,
}
