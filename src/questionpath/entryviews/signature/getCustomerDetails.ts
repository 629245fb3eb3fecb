import type { SignatureData } from 'questionpath';
import { FieldType } from '../../forms/FieldType';
import type { SignatureForm } from '../../forms/SignatureForm';
import { Rating } from '../../overview/Rating';
import type { FormsState } from '../../state/QuestionPathState';
import { findFormRecord } from '../capture/findFormRecord';
import type { EntryForm } from '../capture/useEntryForm';
import type { CustomerDetails } from './CustomerDetails';
import { getHeldSignature } from './getHeldSignature';

/** As the driver has left them: unconfirmed, in an answer, or in the form of this planning item. */
export function getCustomerDetails(
  answer: Partial<SignatureData> | undefined,
  { form, planningContext, sessionId }: EntryForm<SignatureForm>,
  forms: FormsState,
): CustomerDetails {
  const held = getHeldSignature(forms, sessionId);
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
