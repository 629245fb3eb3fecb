import {
  type EntryData,
  ExtraInfoData,
  type ExtraInfoFormDataItem,
  FormFeatureType,
  type PictureFormData,
  ProblemData,
  type ProblemFormDataItem,
  SetPictureData,
  SignatureData,
  type SignatureFormData,
} from 'questionpath';
import { Rating } from '../overview/Rating';
import type { QuestionPathState } from '../state/QuestionPathState';

type FormerData = Partial<SignatureFormData & PictureFormData & ProblemFormDataItem & ExtraInfoFormDataItem>;

/**
 * What the driver had begun when an older build was updated: it has saved what he was filling into a form, and not his
 * answer. Forms for pallets and scanned goods have recorded each change at once.
 */
export function readFormerAnswer(state: Partial<QuestionPathState>): EntryData | undefined {
  const held: FormerData = state.forms?.currentAnswer ?? {};
  const { comment = '', customerName = '', customerEmailAddress = '', remarks = '' } = held;
  switch (held.type) {
    case FormFeatureType.Problem:
      return new ProblemData([comment], false, false, [held.selectedProblemIndex ?? 0]);
    case FormFeatureType.ExtraInfo:
      return new ExtraInfoData([comment], false, false, [held.selectedExtraInfoIndex ?? 0]);
    case FormFeatureType.Picture:
    case FormFeatureType.DocumentScan:
      // The images themselves are in the state.
      return new SetPictureData([], comment);
    case FormFeatureType.Signature: {
      const { image = '', uid } = state.signatureImage ?? {};
      const drawing = uid === held.signaturePictureId ? image : '';
      return new SignatureData(
        customerName,
        held.opinionIndex ?? Rating.None,
        drawing !== '',
        drawing,
        customerEmailAddress,
        held.customerPresent ?? false,
        remarks,
      );
    }
    default:
      return undefined;
  }
}
