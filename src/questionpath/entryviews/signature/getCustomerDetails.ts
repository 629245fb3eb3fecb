import { FieldType, type SignatureData, type SignatureForm, SignatureFormData } from 'questionpath';
import { Rating } from '@/questionpath/overview/Rating';
import type { QuestionPathState } from '@/questionpath/state/QuestionPathState';
import { type EntryForm, findFormRecord } from '../useEntryForm';

/** What the driver notes down about the customer, beside the signature. */
export interface CustomerDetails {
  isAbsent: boolean;
  rating: Rating;
  name: string;
  email: string;
  remarks: string;
}

/** What the driver has entered for this signature and not confirmed yet. */
export const getHeldSignature = (
  { forms, signatureImage }: QuestionPathState,
  sessionId: string,
): SignatureFormData | undefined =>
  forms.currentAnswer instanceof SignatureFormData && signatureImage.uid === sessionId
    ? forms.currentAnswer
    : undefined;

/** As the driver has left them: unconfirmed, in an answer, or in the form of this planning item. */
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
  // Nobody is there to sign until the driver says so. An activity with answers has met somebody.
  const isAbsent = forms.feedbacks.length === 0 || read(FieldType.CustomerPresent) === '0';
  return {
    isAbsent: held?.customerPresent ?? answer?.customerPresence ?? isAbsent,
    rating: held?.opinionIndex ?? answer?.customerRating ?? Number(read(FieldType.Opinion) ?? Rating.None),
    name: held?.customerName ?? answer?.customerName ?? read(FieldType.CustomerName) ?? '',
    email: held?.customerEmailAddress ?? answer?.customerEmail ?? read(FieldType.CustomerEmail) ?? '',
    remarks: held?.remarks ?? answer?.customerCommentText ?? read(FieldType.Comment) ?? '',
  };
}
