import type { SignatureData } from 'questionpath';
import { FieldType } from '../../forms/FieldType';
import type { SignatureForm } from '../../forms/SignatureForm';
import { Rating } from '../../overview/Rating';
import type { FormsState } from '../../state/QuestionPathState';
import { findFormRecord } from '../capture/findFormRecord';
import type { CustomerDetails } from './CustomerDetails';

/** As the driver has left them: in an answer, else in the form of this planning item. */
export function getCustomerDetails(
  answer: Partial<SignatureData> | undefined,
  form: SignatureForm | undefined,
  { feedbacks, planningContext }: FormsState,
): CustomerDetails {
  const read = (fieldType: FieldType) =>
    form &&
    findFormRecord(feedbacks, fieldType, { groupKey: form.getGroupKey(), planningContext })?.entryData;
  // Nobody is there to sign until the driver says so. An activity with answers has met somebody.
  const isAbsent = feedbacks.length === 0 || read(FieldType.CustomerPresent) === '0';
  return {
    isAbsent: answer?.customerPresence ?? isAbsent,
    rating: answer?.customerRating ?? Number(read(FieldType.Opinion) ?? Rating.None),
    name: answer?.customerName ?? read(FieldType.CustomerName) ?? '',
    email: answer?.customerEmail ?? read(FieldType.CustomerEmail) ?? '',
    remarks: answer?.customerCommentText ?? read(FieldType.Comment) ?? '',
  };
}
