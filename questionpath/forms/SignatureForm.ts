import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { Choice } from '../entries/Choice';
import type { DocumentSessionEntry } from '../entries/DocumentSessionEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { SignatureEntry } from '../entries/SignatureEntry';
import { FormFeatureType, QuestionPathForm } from './QuestionPathForm';

export interface SignatureFields {
  customerNameInputField: AlphaNumericEntry;
  customerEmailInputField: AlphaNumericEntry;
  customerPresentChoice: Choice;
  opinionChoice: Choice;
  signaturePictureField: DocumentSessionEntry;
  remarksInputField: AlphaNumericEntry;
}

export class SignatureForm extends QuestionPathForm implements SignatureFields {
  customerNameInputField: AlphaNumericEntry;
  customerEmailInputField: AlphaNumericEntry;
  customerPresentChoice: Choice;
  opinionChoice: Choice;
  signaturePictureField: DocumentSessionEntry;
  remarksInputField: AlphaNumericEntry;

  constructor(
    stc: ShowTableContentsEntry,
    public signatureEntry: SignatureEntry,
    fields: SignatureFields,
  ) {
    super(stc, signatureEntry, FormFeatureType.Signature);
    this.customerNameInputField = fields.customerNameInputField;
    this.customerEmailInputField = fields.customerEmailInputField;
    this.customerPresentChoice = fields.customerPresentChoice;
    this.opinionChoice = fields.opinionChoice;
    this.signaturePictureField = fields.signaturePictureField;
    this.remarksInputField = fields.remarksInputField;
  }

  /** The customer signs once for each planning item. */
  getGroupKey(): string {
    return String(this.formId);
  }
}
