import { DocumentScanForm } from '../forms/DocumentScanForm';
import { ExtraInfoForm } from '../forms/ExtraInfoForm';
import { DocumentFormData } from '../forms/formdata/DocumentFormData';
import { ExtraInfoFormDataItem } from '../forms/formdata/ExtraInfoFormDataItem';
import { PictureFormData } from '../forms/formdata/PictureFormData';
import { ProblemFormDataItem } from '../forms/formdata/ProblemFormDataItem';
import { ProductScanData } from '../forms/formdata/ProductScanData';
import { NormalPalletFormDataItem, SpecialPalletFormDataItem } from '../forms/formdata/palletFormData';
import { SignatureFormData } from '../forms/formdata/SignatureFormData';
import { PalletInfoForm } from '../forms/PalletInfoForm';
import { PictureForm } from '../forms/PictureForm';
import { ProblemForm } from '../forms/ProblemForm';
import { ProductScanForm } from '../forms/ProductScanForm';
import type { FormDataItem, QuestionPathForm } from '../forms/QuestionPathForm';
import type { QuestionPathFormFeedbackTracker } from '../forms/QuestionPathFormFeedbackTracker';
import { SignatureForm } from '../forms/SignatureForm';

/** Records the answer. One that does not belong to the form changes nothing. */
export async function recordFormData(
  tracker: QuestionPathFormFeedbackTracker,
  form: QuestionPathForm,
  data: FormDataItem,
): Promise<void> {
  if (form instanceof ExtraInfoForm && data instanceof ExtraInfoFormDataItem) {
    await tracker.addOrUpdateExtraInfoDataAsync(form, data);
  } else if (form instanceof PictureForm && data instanceof PictureFormData) {
    await tracker.addOrUpdatePictureData(form, data);
  } else if (form instanceof ProblemForm && data instanceof ProblemFormDataItem) {
    await tracker.addOrUpdateProblemDataAsync(form, data);
  } else if (form instanceof PalletInfoForm && data instanceof NormalPalletFormDataItem) {
    await tracker.addOrUpdateNormalPalletDataAsync(form, data);
  } else if (form instanceof PalletInfoForm && data instanceof SpecialPalletFormDataItem) {
    await tracker.addOrUpdateSpecialPalletDataAsync(form, data);
  } else if (form instanceof ProductScanForm && data instanceof ProductScanData) {
    await tracker.addOrUpdateProductScanData(form, data);
  } else if (form instanceof DocumentScanForm && data instanceof DocumentFormData) {
    await tracker.addOrUpdateDocumentData(form, data);
  } else if (form instanceof SignatureForm && data instanceof SignatureFormData) {
    await tracker.addOrUpdateSignatureData(form, data);
  }
}
