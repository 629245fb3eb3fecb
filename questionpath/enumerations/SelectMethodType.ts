/** How many of the offered items the driver must handle. */
export enum SelectMethodType {
  Optional = 0,
  MandatoryAll = 1,
  MandatoryAtLeastOne = 2,
}
