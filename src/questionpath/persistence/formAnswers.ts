import {
  DocumentFormData,
  ExtraInfoFormDataItem,
  type FormDataItem,
  FormFeatureType,
  NormalPalletFormDataItem,
  type PalletInfoFormDataItem,
  PalletType,
  PictureFormData,
  ProblemFormDataItem,
  ProductScanData,
  SignatureFormData,
  SpecialPalletFormDataItem,
  type SpecialPalletItemData,
} from 'questionpath';

/** The form answer that the driver is entering, without its class. Special pallets are a list. */
export type StoredFormAnswer = FormDataItem & {
  pallets?: Pick<SpecialPalletItemData, 'description' | 'amountLoaded' | 'amountUnloaded'>[];
};

const prototypes: { readonly [Type in FormFeatureType]?: FormDataItem } = {
  [FormFeatureType.Problem]: ProblemFormDataItem.prototype,
  [FormFeatureType.ExtraInfo]: ExtraInfoFormDataItem.prototype,
  [FormFeatureType.PalletInfo]: NormalPalletFormDataItem.prototype,
  [FormFeatureType.DocumentScan]: DocumentFormData.prototype,
  [FormFeatureType.Picture]: PictureFormData.prototype,
  [FormFeatureType.Signature]: SignatureFormData.prototype,
  [FormFeatureType.ProductsScan]: ProductScanData.prototype,
};

export function flattenFormAnswer(answer: FormDataItem | undefined): StoredFormAnswer | undefined {
  if (!(answer instanceof SpecialPalletFormDataItem)) return answer;
  const pallets = answer
    .getPallets()
    .map(({ description, amountLoaded, amountUnloaded }) => ({ description, amountLoaded, amountUnloaded }));
  return { ...answer, pallets };
}

/** An answer to a form that this app does not know is left out. */
export function rebuildFormAnswer(stored: StoredFormAnswer | undefined): FormDataItem | undefined {
  if (!stored) return undefined;
  if ((stored as Partial<PalletInfoFormDataItem>).palletType === PalletType.Special) {
    return rebuildSpecialPallets(stored as StoredFormAnswer & PalletInfoFormDataItem);
  }
  const prototype = prototypes[stored.type];
  return prototype && Object.assign(Object.create(prototype), stored);
}

function rebuildSpecialPallets({
  formId,
  planningContext,
  timestamp,
  selectedPalletInfoIndex,
  pallets,
}: StoredFormAnswer & PalletInfoFormDataItem): SpecialPalletFormDataItem {
  const answer = new SpecialPalletFormDataItem(formId, planningContext, timestamp, selectedPalletInfoIndex);
  for (const { description, ...amounts } of Array.isArray(pallets) ? pallets : []) {
    Object.assign(answer.addSpecialPallet(description), amounts);
  }
  return answer;
}
