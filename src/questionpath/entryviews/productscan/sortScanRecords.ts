import type { ScanRecord } from '../../state/setScanReducer';

export interface SortedScanRecords {
  toDo: ScanRecord[];
  done: ScanRecord[];
  /** What the driver added and has not removed. */
  added: ScanRecord[];
}

export function sortScanRecords(records: readonly ScanRecord[]): SortedScanRecords {
  const planned = records.filter(({ isPlanned }) => isPlanned);
  return {
    toDo: planned.filter(({ completed }) => !completed),
    done: planned.filter(({ completed }) => completed),
    // One that is not stored yet has no such field.
    added: records.filter(({ isPlanned, shownToUser }) => !isPlanned && shownToUser === 1),
  };
}
