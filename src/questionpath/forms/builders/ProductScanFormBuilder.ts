import type { ScanStateEntry, ShowTableContentsEntry } from 'questionpath';
import { ProductScan } from '../ProductScan';
import { ProductScanForm } from '../ProductScanForm';
import { FormBuilder } from './FormBuilder';
import { getOnlyTextField } from './getOnlyTextField';

export class ProductScanFormBuilder extends FormBuilder {
  async buildAsync(stc: ShowTableContentsEntry, scanStateEntry: ScanStateEntry): Promise<ProductScanForm> {
    const form = new ProductScanForm(stc, scanStateEntry);
    for (const option of scanStateEntry.choiceDetails.values()) {
      const reasonField = getOnlyTextField(await this.getSubPath(option.instructionReference));
      if (reasonField) form.addProductScan(new ProductScan(option, reasonField));
    }
    return form;
  }
}
