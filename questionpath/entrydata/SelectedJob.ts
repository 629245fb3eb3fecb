/*
 * Keeps a chosen job with its name and comment as an answer, and passes itself to the visit of its
 * kind.
 */
import { EntryDataType } from '../enumerations/EntryDataType';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

export class SelectedJob extends EntryData {
  constructor(
    public jobId: number,
    public jobName: string,
    public comment: string,
  ) {
    super(EntryDataType.SelectedJob, false);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitSelectedJob(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitSelectedJobAsync(this);
  }

  /**
   * The id alone decides: job 7 with comment "a" equals job 7 with comment "b". Other kinds have
   * no `jobId` and so differ.
   */
  equals(other: EntryData | undefined): boolean {
    const answer = other as Partial<SelectedJob> | undefined;
    return answer !== undefined && this.jobId === answer.jobId;
  }
}
