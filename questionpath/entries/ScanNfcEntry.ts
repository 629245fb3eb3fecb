/*
 * Holds the settings of an NFC scan: an optional mask, the scan type and buffer references for the
 * count and the scans. A visitor does the scanning.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { NfcScanType } from '../enumerations/entryOptions';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { Mask } from '../values/entryValues';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class ScanNfcEntry extends Entry {
  mask?: Mask;
  scanType: NfcScanType = NfcScanType.SingleScanVisible;
  /**
   * Each reference can be undefined on its own, so check both before storing.
   */
  storeScanCount?: BufferReference;
  storeScans?: BufferReference;

  constructor(id: number) {
    super(InstructionType.ScanNFC, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitScanNfcEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitScanNfcEntryAsync(this);
  }
}
