/** The part that a record plays in the answer to a form. Saved answers carry these numbers. */
export enum FieldType {
  /** Opens every answer. */
  Stc = 0,
  /** Says what was answered: the option's index, the id of a picture or document. */
  RootEntry = 1,
  Description = 2,
  AmountLoaded = 3,
  AmountUnloaded = 4,
  Comment = 5,
  CustomerName = 6,
  CustomerEmail = 7,
  /** 0 when the customer was there, 1 when not. */
  CustomerPresent = 8,
  Opinion = 9,
  Signature = 10,
  DocumentType = 11,
}
