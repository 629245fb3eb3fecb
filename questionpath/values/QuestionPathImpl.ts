import type { Entry } from '../entries/Entry';
import type { QuestionPathType } from '../enumerations/QuestionPathType';

/** A question path with its entries in the order in which they are asked. */
export class QuestionPathImpl {
  timestamp = 0;

  constructor(
    public id: number,
    public type: QuestionPathType,
    /** An entry of a kind that this app does not know leaves an empty place. */
    public entries: (Entry | undefined)[],
  ) {}
}
