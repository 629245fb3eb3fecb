/*
 * Turns a signature entry into a signature form. The entry's sub-path is loaded, checked for its
 * length, sorted, and handed out place by place to the model builder, which checks the kind of
 * each entry and decides whether a form results.
 */
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import type { SignatureEntry } from '../../entries/SignatureEntry';
import type { SignatureForm } from '../SignatureForm';
import { FormBuilder } from './FormBuilder';
import { SignatureFormModelBuilder } from './SignatureFormModelBuilder';

/** Tells the fields of a signature by their places in the sub-path. */
export class SignatureFormBuilder extends FormBuilder {
  static readonly FormQuestionPathLength = 6;
  static readonly CustomerNameFieldIndex = 0;
  static readonly CustomerEmailFieldIndex = 1;
  static readonly CustomerPresentFieldIndex = 2;
  static readonly OpinionFieldIndex = 3;
  static readonly SignatureFieldIndex = 4;
  static readonly RemarksFieldIndex = 5;

  async buildAsync(
    stc: ShowTableContentsEntry,
    signatureEntry: SignatureEntry,
  ): Promise<SignatureForm | undefined> {
    const entries = await this.getSubPath(signatureEntry.instructionReference);
    // The number must match exactly: a sub-path of five or seven entries gives no form, since the
    // places would no longer tell the fields.
    if (entries.length !== SignatureFormBuilder.FormQuestionPathLength) return undefined;
    // The index constants count in the sorted order, so the sort has to come before the picks
    // below.
    const fields = this.sortQuestionPath(entries);
    return SignatureFormModelBuilder.signatureForm(stc, signatureEntry)
      .withCustomerNameInputField(fields[SignatureFormBuilder.CustomerNameFieldIndex])
      .withCustomerEmailAddresInputField(fields[SignatureFormBuilder.CustomerEmailFieldIndex])
      .withCustomerPresentChoice(fields[SignatureFormBuilder.CustomerPresentFieldIndex])
      .withOpinionChoice(fields[SignatureFormBuilder.OpinionFieldIndex])
      .withSignaturePictureField(fields[SignatureFormBuilder.SignatureFieldIndex])
      .withRemarksInputField(fields[SignatureFormBuilder.RemarksFieldIndex])
      .build();
  }
}
