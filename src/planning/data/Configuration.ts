/** Keys of a planning item's configuration that hold more than a text. */
export enum Configuration {
  /** Links: texts of label, target and kind. */
  URL_BLOCK = '202',
  /** Other apps that the driver can open. */
  THIRDPARTY = 'thirdParty',
  OTHERS = 'others',
}
