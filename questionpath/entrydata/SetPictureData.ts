/*
 * Keeps the ids of pictures and an optional comment as an answer, which visitors receive and
 * `equals` compares by content.
 */
import { EntryDataType } from '../enumerations/EntryDataType';
import { ArrayUtility } from '../utilities/ArrayUtility';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

export class SetPictureData extends EntryData {
  constructor(
    public pictureIds: (number | string)[],
    public comment: string | undefined,
  ) {
    super(EntryDataType.Pictures, false);
  }

  /**
   * Gives 0 if the list is missing at run time, although its type does not allow that.
   */
  getAmountOfPicturesTaken(): number {
    return this.pictureIds?.length ?? 0;
  }

  accept(visitor: EntryDataVisitor): void {
    // The visit lacks the "Set" of the class name, so code that derives visit names must allow for
    // it.
    visitor.visitPictureData(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitPictureDataAsync(this);
  }

  equals(other: EntryData | undefined): boolean {
    const answer = other as Partial<SetPictureData> | undefined;
    // The ids must match in order. Two missing comments are equal, but a missing one differs from
    // an empty text.
    return (
      answer !== undefined &&
      ArrayUtility.isArraysEqual(this.pictureIds, answer.pictureIds) &&
      this.comment === answer.comment
    );
  }
}
