import type { AutomaticAnswerProvider, PlanningDataProvider } from '../collaborators';
import type { Choice } from '../entries/Choice';
import type { Entry } from '../entries/Entry';
import { IdleEntryVisitorAsync } from '../entries/EntryVisitor';
import type { SetJobEntry } from '../entries/SetJobEntry';
import type { SetProductEntry } from '../entries/SetProductEntry';
import type { VariableChoice } from '../entries/VariableChoice';
import { EntryDataType } from '../enumerations/EntryDataType';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { QuestionPathLevelTracker } from './QuestionPathLevelTracker';

/**
 * Decides whether an entry that was answered, or whose sub-path is done, is asked again: a recursive choice until the
 * driver takes an option that ends the repetition, a recursive job or product entry until every item was picked.
 */
export class GoToNextSiblingChoiceVisitor extends IdleEntryVisitorAsync {
  stayOnCurrentQuestion = false;

  constructor(
    private readonly entry: Entry,
    private readonly questionPathLevel: QuestionPathLevelTracker,
    public exitRecursiveLoop: boolean,
    private readonly automaticAnswerProvider: AutomaticAnswerProvider,
    private readonly planningDataProvider: PlanningDataProvider | undefined,
    /**
     * Given while recorded answers are replayed: the entry that was answered next. Buffers and planning may have
     * changed since, so they cannot tell any more whether an entry was asked again at that time.
     */
    private readonly nextAnsweredEntry?: Entry,
  ) {
    super();
  }

  executeAsync(): Promise<void> {
    return this.entry.acceptAsync(this);
  }

  override async visitChoiceAsync(entry: Choice): Promise<void> {
    if (entry.isRecursive) this.stayUnlessExitWasChosen();
  }

  override async visitVariableChoiceAsync(entry: VariableChoice): Promise<void> {
    if (!entry.isRecursive) return;
    if (this.nextAnsweredEntry) {
      this.stayOnCurrentQuestion = this.nextAnsweredEntry.id === entry.id;
      this.exitRecursiveLoop = false;
      return;
    }
    const answer = await this.automaticAnswerProvider.getAutomaticAnswerAsync(entry);
    // An empty answer means that no option is left to show.
    if (answer?.type !== EntryDataType.Empty) this.stayUnlessExitWasChosen();
  }

  override async visitSetJobEntryAsync(entry: SetJobEntry): Promise<void> {
    if (!entry.isRecursive) return;
    this.stayOnCurrentQuestion = this.nextAnsweredEntry
      ? this.nextAnsweredEntry.id === entry.id
      : !(await this.haveAllJobsBeenSelected());
  }

  override async visitSetProductEntryAsync(entry: SetProductEntry): Promise<void> {
    if (!entry.isRecursive) return;
    this.stayOnCurrentQuestion = this.nextAnsweredEntry
      ? this.nextAnsweredEntry.id === entry.id
      : !(await this.haveAllProductsBeenSelected());
  }

  async haveAllJobsBeenSelected(): Promise<boolean> {
    const { planningContext } = this.questionPathLevel;
    if (!this.planningDataProvider || planningContext?.planningLevel !== PlanningLevelType.Place) return true;
    return this.haveAllPlanningIdsBeenSelected(
      await this.planningDataProvider.getSelectableJobIdsAsync(planningContext),
    );
  }

  async haveAllProductsBeenSelected(): Promise<boolean> {
    const { planningContext } = this.questionPathLevel;
    const hasProducts =
      planningContext?.planningLevel === PlanningLevelType.Place ||
      planningContext?.planningLevel === PlanningLevelType.Job;
    if (!this.planningDataProvider || !planningContext || !hasProducts) return true;
    return this.haveAllPlanningIdsBeenSelected(
      await this.planningDataProvider.getSelectableProductIdsAsync(planningContext),
    );
  }

  haveAllPlanningIdsBeenSelected(planningIds: readonly number[] | undefined): boolean {
    const selectedIds = this.questionPathLevel.selectedPlanningIds.get(this.entry.id) ?? [];
    return (planningIds ?? []).every((planningId) => selectedIds.includes(planningId));
  }

  private stayUnlessExitWasChosen(): void {
    this.stayOnCurrentQuestion = !this.exitRecursiveLoop;
    this.exitRecursiveLoop = false;
  }
}
