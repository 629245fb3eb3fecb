/** The kinds of forms. Saved answers carry these texts. */
export enum FormFeatureType {
  Problem = 'Problem',
  ExtraInfo = 'ExtraInfo',
  PalletInfo = 'PalletInfo',
  DocumentScan = 'DocumentScan',
  Picture = 'Picture',
  Signature = 'Signature',
  ProductsScan = 'ProductsScan',
}
