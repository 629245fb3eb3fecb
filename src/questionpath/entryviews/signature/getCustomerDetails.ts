import { FieldType, type SignatureData, type SignatureForm, SignatureFormData } from 'questionpath';
import { Rating } from '@/questionpath/overview/Rating';
import type { QuestionPathState } from '@/questionpath/state/QuestionPathState';
import { type EntryForm, findFormRecord } from '../useEntryForm';

/** The details about the customer that the driver enters beside the signature. */
export interface CustomerDetails {
  isAbsent: boolean;
  rating: Rating;
  name: string;
  email: string;
  remarks: string;
}

/** The details that the driver has entered for this signature and not confirmed yet. */
export const getHeldSignature = (
  { forms, signatureImage }: QuestionPathState,
  sessionId: string,
): SignatureFormData | undefined =>
  forms.currentAnswer instanceof SignatureFormData && signatureImage.uid === sessionId
    ? forms.currentAnswer
    : undefined;

/** The details as the driver has left them: unconfirmed, in an answer, or in the form of this planning item. */
export function getCustomerDetails(
  answer: Partial<SignatureData> | undefined,
  { form, planningContext, sessionId }: EntryForm<SignatureForm>,
  state: QuestionPathState,
): CustomerDetails {
  const { forms } = state;
  const held = getHeldSignature(state, sessionId);
  const read = (fieldType: FieldType) =>
    form &&
    findFormRecord(forms.feedbacks, fieldType, { groupKey: form.getGroupKey(), planningContext })?.entryData;
  // The customer counts as absent at first. Once the forms of the activity have answers, the record of his signature
  // decides.
  const isAbsent = forms.feedbacks.length === 0 || read(FieldType.CustomerPresent) === '0';
  return {
    isAbsent: held?.customerPresent ?? answer?.customerPresence ?? isAbsent,
    rating: held?.opinionIndex ?? answer?.customerRating ?? Number(read(FieldType.Opinion) ?? Rating.None),
    name: held?.customerName ?? answer?.customerName ?? read(FieldType.CustomerName) ?? '',
    email: held?.customerEmailAddress ?? answer?.customerEmail ?? read(FieldType.CustomerEmail) ?? '',
    remarks: held?.remarks ?? answer?.customerCommentText ?? read(FieldType.Comment) ?? '',
  };
}
