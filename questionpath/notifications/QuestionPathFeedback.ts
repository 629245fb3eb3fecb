import type { Entry } from '../entries/Entry';
import type { EntryData } from '../entrydata/EntryData';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import type { QuestionPathImpl } from '../values/QuestionPathImpl';

/** One recorded answer. */
export class QuestionPathFeedback {
  constructor(
    /** The path that the driver started, also for an entry of a sub-path. */
    public questionPath: QuestionPathImpl,
    public feedbackId: number,
    /** Milliseconds since 1970; unset for an automatic answer that was taken while a path was restored. */
    public feedbackTimestamp: number | undefined,
    public entry: Entry,
    public entryData: EntryData,
    public planningContext: PlanningContextProxy | undefined,
  ) {}
}
