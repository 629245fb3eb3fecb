import { type AlphaNumericEntry, type ChoiceDetail, ReportTypeInstruction } from 'questionpath';
import { ProductScanType } from './ProductScanType';

const typesOfInstructions: { readonly [Instruction in ReportTypeInstruction]?: ProductScanType } = {
  [ReportTypeInstruction.ScanStatePlanned]: ProductScanType.Planned,
  [ReportTypeInstruction.ScanStateNew]: ProductScanType.New,
  [ReportTypeInstruction.ScanStateManualScannedPlanned]: ProductScanType.PlannedManualScanned,
  [ReportTypeInstruction.ScanStateManualScannedNew]: ProductScanType.NewManualScanned,
  [ReportTypeInstruction.ScanStatePlannedManualCheckOff]: ProductScanType.PlannedManualCheckOff,
  [ReportTypeInstruction.ScanStatePlannedNoCheckOff]: ProductScanType.PlannedNoCheckOff,
  [ReportTypeInstruction.ScanStateScannedNewRemoved]: ProductScanType.ScannedNewRemoved,
};

/** One of the ways in which a product can be scanned. */
export class ProductScan {
  constructor(
    public choiceDetail: ChoiceDetail,
    public reasonField: AlphaNumericEntry,
  ) {}

  get index(): number {
    return this.choiceDetail.index;
  }

  getProductScanType(): ProductScanType | undefined {
    return typesOfInstructions[this.choiceDetail.reportTypeInstruction ?? ReportTypeInstruction.Default];
  }
}
