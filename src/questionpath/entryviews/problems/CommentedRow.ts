import type { AlphaNumericEntry } from 'questionpath';

/** A problem, or a piece of extra information, that the driver can tick and comment on. */
export interface CommentedRow {
  /** The index of the form's option. */
  key: number;
  text: string;
  field: AlphaNumericEntry;
  checked: boolean;
  comment?: string;
  /** The comment that the form has recorded already. */
  recorded?: string;
  /** Unknown until the comment field has said so. */
  hasError?: boolean;
}
