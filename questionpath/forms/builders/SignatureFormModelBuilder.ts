/*
 * Gathers the six fields of a signature form one at a time and yields the form only when all of
 * them are there. Each with-method checks the kind of its entry, stores a fitting one in the
 * shared partial record and returns the builder for chaining. The calls may come in any order, as
 * long as build comes last.
 */
import { AlphaNumericEntry } from '../../entries/AlphaNumericEntry';
import { Choice } from '../../entries/Choice';
import { DocumentSessionEntry } from '../../entries/DocumentSessionEntry';
import type { Entry } from '../../entries/Entry';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import type { SignatureEntry } from '../../entries/SignatureEntry';
import { ReportType } from '../../enumerations/ReportType';
import { type SignatureFields, SignatureForm } from '../SignatureForm';

/**
 * Both the class and the report type must match, so an opinion choice is refused as the customer's
 * presence. An undefined entry fails the instanceof test.
 */
const isChoiceOf = (entry: Entry | undefined, reportType: ReportType): entry is Choice =>
  entry instanceof Choice && entry.reportType === reportType;

/** Collects the fields of a signature form. An entry of another kind than the field's leaves the field open. */
export class SignatureFormModelBuilder {
  /**
   * A refused entry does not clear a field that an earlier call has set.
   */
  private readonly fields: Partial<SignatureFields> = {};

  private constructor(
    private readonly stc: ShowTableContentsEntry,
    private readonly signatureEntry: SignatureEntry,
  ) {}

  static signatureForm(
    stc: ShowTableContentsEntry,
    signatureEntry: SignatureEntry,
  ): SignatureFormModelBuilder {
    return new SignatureFormModelBuilder(stc, signatureEntry);
  }

  withCustomerNameInputField(entry: Entry | undefined): this {
    if (entry instanceof AlphaNumericEntry) this.fields.customerNameInputField = entry;
    return this;
  }

  withCustomerEmailAddresInputField(entry: Entry | undefined): this {
    if (entry instanceof AlphaNumericEntry) this.fields.customerEmailInputField = entry;
    return this;
  }

  withCustomerPresentChoice(entry: Entry | undefined): this {
    if (isChoiceOf(entry, ReportType.YesNoChoice)) this.fields.customerPresentChoice = entry;
    return this;
  }

  withOpinionChoice(entry: Entry | undefined): this {
    if (isChoiceOf(entry, ReportType.Opinion)) this.fields.opinionChoice = entry;
    return this;
  }

  withSignaturePictureField(entry: Entry | undefined): this {
    // Only the class counts here; unlike the two choices, the report type is not checked.
    if (entry instanceof DocumentSessionEntry) this.fields.signaturePictureField = entry;
    return this;
  }

  withRemarksInputField(entry: Entry | undefined): this {
    if (entry instanceof AlphaNumericEntry) this.fields.remarksInputField = entry;
    return this;
  }

  build(): SignatureForm | undefined {
    // Taken into constants so that the check below narrows each to a defined value and the form
    // needs no casts.
    const {
      customerNameInputField,
      customerEmailInputField,
      customerPresentChoice,
      opinionChoice,
      signaturePictureField,
      remarksInputField,
    } = this.fields;
    // One open field is enough to give up the whole form: five fitting entries and one of a wrong
    // kind give undefined.
    if (
      !customerNameInputField ||
      !customerEmailInputField ||
      !customerPresentChoice ||
      !opinionChoice ||
      !signaturePictureField ||
      !remarksInputField
    ) {
      return undefined;
    }
    return new SignatureForm(this.stc, this.signatureEntry, {
      customerNameInputField,
      customerEmailInputField,
      customerPresentChoice,
      opinionChoice,
      signaturePictureField,
      remarksInputField,
    });
  }
}
