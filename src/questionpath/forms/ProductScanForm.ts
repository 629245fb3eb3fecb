import type { ScanStateEntry, ShowTableContentsEntry } from 'questionpath';
import { FormFeatureType } from './FormFeatureType';
import type { ProductScan } from './ProductScan';
import type { ProductScanType } from './ProductScanType';
import { QuestionPathForm } from './QuestionPathForm';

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
    // Options of no known type must not answer a question for no type.
    if (productScanType === undefined) return undefined;
    return this.productScans.find((productScan) => productScan.getProductScanType() === productScanType);
  }

  getProductScanType(index: number): ProductScanType | undefined {
    return this.productScans.find((productScan) => productScan.index === index)?.getProductScanType();
  }
}
