import { type EntryData, EntryDataType } from 'questionpath';
import { EntryFeedbackDataProvider } from './EntryFeedbackDataProvider';

const kindsWithValue: readonly EntryDataType[] = [
  EntryDataType.JumpData,
  EntryDataType.IntNumericData,
  EntryDataType.DoubleNumericData,
  EntryDataType.SelectedChoice,
  EntryDataType.StringData,
  EntryDataType.HiddenStringData,
];

/** What a workflow is told of an answer. */
export function getWorkflowValue(data: EntryData | undefined): string | null {
  if (data?.type === EntryDataType.FormattedText) return '';
  return data && kindsWithValue.includes(data.type) ? new EntryFeedbackDataProvider().getData(data) : null;
}
