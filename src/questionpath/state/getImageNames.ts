import type { DocumentData, EntryData, SetPictureData } from 'questionpath';

/** What the answers call their images: a picture has an id of its own, scanned pages have that of their document. */
export const getImageNames = (answers: readonly (EntryData | undefined)[]): ReadonlySet<string> =>
  new Set(
    answers.flatMap((answer) => {
      const { pictureIds = [], documentSessionId } = (answer ?? {}) as Partial<SetPictureData & DocumentData>;
      return documentSessionId === undefined ? pictureIds.map(String) : [documentSessionId];
    }),
  );
