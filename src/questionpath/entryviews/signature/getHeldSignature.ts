import { SignatureFormData } from '../../forms/formdata/SignatureFormData';
import type { FormsState } from '../../state/QuestionPathState';

/** What the driver has entered for this signature and not confirmed yet. */
export const getHeldSignature = (
  { currentAnswer }: FormsState,
  sessionId: string,
): SignatureFormData | undefined =>
  currentAnswer instanceof SignatureFormData && currentAnswer.signaturePictureId === sessionId
    ? currentAnswer
    : undefined;
