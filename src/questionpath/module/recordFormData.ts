import {
  DocumentFormData,
  DocumentScanForm,
  ExtraInfoForm,
  ExtraInfoFormDataItem,
  type FormDataItem,
  NormalPalletFormDataItem,
  PalletInfoForm,
  PictureForm,
  PictureFormData,
  ProblemForm,
  ProblemFormDataItem,
  ProductScanData,
  ProductScanForm,
  type QuestionPathForm,
  type QuestionPathFormFeedbackTracker,
  SignatureForm,
  SignatureFormData,
  SpecialPalletFormDataItem,
} from 'questionpath';

/** Records the answer. An answer that does not belong to the form changes nothing. */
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
