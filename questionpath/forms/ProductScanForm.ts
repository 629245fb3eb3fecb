/*
 * Links the options of a scan-state entry to the ways in which a product can be scanned. Each
 * option carries a role from the instruction set, which a table translates into a scan type. The
 * form can then go from scan type to option and from an option's index back to its type.
 */
import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { ScanStateEntry } from '../entries/ScanStateEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import { ReportTypeInstruction } from '../enumerations/ReportType';
import type { ChoiceDetail } from '../values/choiceDetails';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

/** How a product came to be scanned. */
export enum ProductScanType {
  /**
   * The numbers are not those of ReportTypeInstruction: ScanStateNew is 5 there and New is 1 here,
   * so convert through the table and never by a cast.
   */
  Planned = 0,
  New = 1,
  PlannedManualScanned = 2,
  NewManualScanned = 3,
  PlannedManualCheckOff = 4,
  PlannedNoCheckOff = 5,
  ScannedNewRemoved = 6,
}

/**
 * Partial by design of its type: roles without a scan type, such as Loaded or Default, give
 * undefined.
 */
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
    // An option without a role is treated as Default, which the table does not list.
    return typesOfInstructions[this.choiceDetail.reportTypeInstruction ?? ReportTypeInstruction.Default];
  }
}

export class ProductScanForm extends QuestionPathForm {
  productScans: ProductScan[] = [];

  constructor(
    stc: ShowTableContentsEntry,
    public scanStateEntry: ScanStateEntry,
  ) {
    super(stc, scanStateEntry, FormFeatureType.ProductsScan);
  }

  addProductScan(productScan: ProductScan): void {
    this.productScans.push(productScan);
  }

  getProductScan(productScanType: ProductScanType | undefined): ProductScan | undefined {
    // `find` would match an option whose own type is undefined.
    if (productScanType === undefined) return undefined;
    // If several options have the same type, the first one added wins.
    return this.productScans.find((productScan) => productScan.getProductScanType() === productScanType);
  }

  /**
   * Undefined has two meanings here: no option has this index, or the option has a role that is no
   * scan type.
   */
  getProductScanType(index: number): ProductScanType | undefined {
    return this.productScans.find((productScan) => productScan.index === index)?.getProductScanType();
  }
}
