import type { ChosenDocument } from './documentPicker';

export type { ChosenDocument };

/** For tests: the documents that the driver chooses, or an error of the device. */
export const documentPicker: { documents: ChosenDocument[]; error?: Error } = { documents: [] };

export async function chooseDocuments(
  _types: readonly string[],
  _multiple: boolean,
): Promise<ChosenDocument[]> {
  if (documentPicker.error) throw documentPicker.error;
  return documentPicker.documents;
}
