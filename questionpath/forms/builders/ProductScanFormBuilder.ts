/*
 * Builds a product scan form from a scan state entry: each choice detail opens a sub-path, and the
 * detail becomes a product scan only if that sub-path yields a text field to hold the reason.
 */
import type { ScanStateEntry } from '../../entries/ScanStateEntry';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import { ProductScan, ProductScanForm } from '../ProductScanForm';
import { FormBuilder, getOnlyTextField } from './FormBuilder';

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
