/*
 * Base for visitors that wait for an NFC scan, whose visit becomes mandatory.
 */
import type { NfcScanData } from './NfcScanData';
import { SingleKindVisitor } from './SingleKindVisitor';

export abstract class NfcScanDataVisitor extends SingleKindVisitor {
  abstract override visitNfcScanDataAsync(data: NfcScanData): Promise<void>;
}
