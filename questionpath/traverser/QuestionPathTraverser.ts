import type {
  AnswerHandler,
  AnswerHandlerCallback,
  AutomaticAnswerProvider,
  PlanningDataProvider,
  QuestionPathFeedbackObserver,
  QuestionPathProvider,
} from '../collaborators';
import type { OnQuestionPathCompleteOperation } from '../completeoperations/OnQuestionPathCompleteOperation';
import type { Entry } from '../entries/Entry';
import type { EntryData } from '../entrydata/EntryData';
import { EntryDataType } from '../enumerations/EntryDataType';
import { InstructionType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { QuestionPathNotification } from '../notifications';
import {
  HandleQuestionPathCompleteOperations,
  QuestionPathCanceledData,
  QuestionPathCompleted,
  QuestionPathCompletedReason,
  QuestionPathFeedback,
  QuestionPathFeedbackEntered,
  QuestionPathFeedbackRemoved,
  QuestionPathFeedbackUpdated,
  QuestionPathNextQuestionReady,
} from '../notifications';
import type { InstructionReference } from '../values/InstructionReference';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import type { QuestionPathImpl } from '../values/QuestionPathImpl';
import { CurrentQuestionPlanningContextProvider } from './CurrentQuestionPlanningContextProvider';
import { GoToNextSiblingChoiceVisitor } from './GoToNextSiblingChoiceVisitor';
import { NextEntryDeterminer } from './NextEntryDeterminer';
import { QuestionPathLevelTracker } from './QuestionPathLevelTracker';

/** More answers than this without a question for the driver are a loop that never ends. */
const maximumAutomaticAnswers = 10_000;

/**
 * Walks one question path: holds the question that waits for the driver, records every answer, answers by itself what
 * needs no driver, and goes back to an earlier answer and forward again.
 *
 * Calls on one traverser must not overlap. It has no lock, because an answer can complete the path from within its own
 * call.
 */
export class QuestionPathTraverser implements AnswerHandlerCallback {
  private currentQuestion: Entry | undefined;
  private currentQuestionLevelList: Entry[] = [];
  private currentQuestionIndex = 0;
  private currentLevel: QuestionPathLevelTracker | undefined;
  private levelStack: QuestionPathLevelTracker[] = [];
  private currentPlanningContext: PlanningContextProxy | undefined;
  private feedbackMap: Map<number, QuestionPathFeedback> | undefined;
  private currentFeedbackId = 0;
  /** Answers that a rewind set aside. They are proposed again one by one. */
  private feedbackProposalArray: QuestionPathFeedback[] = [];
  /** An answer was reported since the rewind, so the observers have dropped all later ones. */
  private areProposalsVoid = false;
  private onQuestionPathCompleteOperations: OnQuestionPathCompleteOperation[] = [];
  /** What the answers that a rewind set aside had queued, for an undo. */
  private readonly operationsSetAside = new WeakMap<
    QuestionPathFeedback,
    OnQuestionPathCompleteOperation[]
  >();
  private exitRecursiveLoop = false;
  /** Set while recorded answers are replayed: the entry that was answered next. */
  private nextAnsweredEntry: Entry | undefined;
  private readonly observers: QuestionPathFeedbackObserver[] = [];
  private readonly nextEntryDeterminer: NextEntryDeterminer;
  private readonly planningContextProvider: CurrentQuestionPlanningContextProvider;

  constructor(
    private readonly questionPath: QuestionPathImpl,
    private readonly rootPlanningContext: PlanningContextProxy | undefined,
    private readonly automaticAnswerProvider: AutomaticAnswerProvider,
    private readonly answerHandler?: AnswerHandler,
    private readonly questionPathProvider?: QuestionPathProvider,
    private readonly planningDataProvider?: PlanningDataProvider,
  ) {
    this.currentPlanningContext = rootPlanningContext;
    answerHandler?.attach(this);
    this.nextEntryDeterminer = new NextEntryDeterminer(this);
    this.planningContextProvider = new CurrentQuestionPlanningContextProvider();
  }

  async startAsync(timestamp: number): Promise<void> {
    this.initialize();
    const answered = await this.answerCurrentQuestionAutomaticallyAsync(timestamp);
    if (!answered && this.currentQuestion) {
      await this.notifyObserversAsync(new QuestionPathNextQuestionReady(this.currentQuestion));
    }
  }

  /** The entry that waits for an answer, or nothing when the path has no more to ask. */
  getCurrentQuestion(): Entry | undefined {
    return this.currentQuestion;
  }

  async answerCurrentQuestionAsync(answer: EntryData, timestamp?: number): Promise<void> {
    if (!this.currentQuestion) return;
    await this.answerAndMoveOnAsync(this.currentQuestion, answer, timestamp);
    if (!(await this.answerCurrentQuestionAutomaticallyAsync(timestamp))) {
      await this.notifyObserversAsync(new QuestionPathNextQuestionReady(this.currentQuestion));
    }
  }

  /** Records a provisional answer and stays at the question. */
  async updateCurrentQuestionAsync(answer: EntryData, timestamp?: number): Promise<void> {
    const entry = this.currentQuestion;
    if (!entry) return;
    const isNewFeedback = await this.compareWithProposalsAsync(entry, answer);
    const feedback = this.recordFeedback(entry, answer, timestamp, this.currentPlanningContext);
    await this.notifyObserversAsync(new QuestionPathFeedbackUpdated(feedback, isNewFeedback));
    await this.handleFeedbackDataAsync(feedback, isNewFeedback);
  }

  getProposedAnswer(): EntryData | undefined {
    return this.feedbackProposalArray[0]?.entryData;
  }

  /**
   * Rebuilds the walk from recorded answers. They are neither announced nor handled again: buffers keep their values,
   * and the operations for the end of the path are the given ones. The operations of the proposals are kept for an
   * undo. Whether an answer was reported since the rewind is not saved, so the proposals count as void.
   */
  async restoreAsync(
    feedbacks: readonly QuestionPathFeedback[],
    proposals?: readonly QuestionPathFeedback[],
    completeOperations?: readonly OnQuestionPathCompleteOperation[],
    timestamp?: number,
  ): Promise<void> {
    await this.standAtAsync(feedbacks, proposals, completeOperations);
    this.areProposalsVoid = true;
    await this.answerCurrentQuestionAutomaticallyAsync(timestamp);
  }

  /** Goes back to the question that the given feedback answered; its answer and all later ones become proposals. */
  async rewindAsync(feedbackId: number, timestamp: number, keepProposals: boolean): Promise<void> {
    const feedbacks = this.getFeedbackArray();
    if (!feedbacks) return;

    if (this.feedbackProposalArray.length === 0) this.areProposalsVoid = false;
    const setAside = feedbacks.filter((feedback) => feedback.feedbackId >= feedbackId);
    this.setOperationsAside(setAside, this.onQuestionPathCompleteOperations);

    await this.standAtAsync(
      feedbacks.filter((feedback) => feedback.feedbackId < feedbackId),
      keepProposals ? [...this.feedbackProposalArray, ...setAside] : setAside,
      this.getValidOnQuestionPathCompleteOperations(feedbackId),
    );
    if (!(await this.isAskedAgainAsync(setAside[0]))) {
      await this.answerCurrentQuestionAutomaticallyAsync(timestamp);
    }
  }

  /**
   * Replaces the answer of the first proposal. The later proposals stay, so the answer must be of a kind that no other
   * question depends on.
   */
  changeProposal(answer: EntryData): void {
    const [proposal, ...others] = this.feedbackProposalArray;
    if (!proposal) return;
    const changed = proposal.withAnswer(answer);
    this.operationsSetAside.set(changed, this.operationsSetAside.get(proposal) ?? []);
    this.feedbackProposalArray = [changed, ...others];
  }

  /**
   * Gives the answers that a rewind set aside once more, with the operations that they had queued. They are announced
   * again if another answer was reported since the rewind.
   */
  async undoRewindAsync(timestamp: number): Promise<void> {
    const voided = this.areProposalsVoid ? this.feedbackProposalArray : [];
    await this.standAtAsync(
      [...(this.getFeedbackArray() ?? []), ...this.feedbackProposalArray],
      [],
      sortByFeedbackId([...this.onQuestionPathCompleteOperations, ...this.getOperationsSetAside()]),
    );
    for (const feedback of voided) {
      await this.notifyObserversAsync(new QuestionPathFeedbackEntered(feedback, false));
    }
    await this.answerCurrentQuestionAutomaticallyAsync(timestamp);
  }

  async completeAsync(reason: QuestionPathCompletedReason): Promise<void> {
    if (reason === QuestionPathCompletedReason.Canceled) await this.handleCanceledData();
    else await this.triggerQuestionPathCompleteOperationsAsync();
    await this.notifyObserversAsync(new QuestionPathCompleted(this.questionPath, reason));
  }

  /** The recorded answers in the order in which they were given; nothing before the path was started or restored. */
  getFeedbackArray(): QuestionPathFeedback[] | undefined {
    return this.feedbackMap && [...this.feedbackMap.values()];
  }

  getProposalArray(): QuestionPathFeedback[] {
    return this.feedbackProposalArray;
  }

  /**
   * The answer that was given to the entry before the rewind. Buffers or planning may have changed since and have led
   * the walk to another entry than the one of the first proposal.
   */
  getProposalOf(entry: Entry | undefined): QuestionPathFeedback | undefined {
    const [proposal] = this.feedbackProposalArray;
    return proposal?.entry.id === entry?.id ? proposal : undefined;
  }

  getOnQuestionPathCompleteOperations(): OnQuestionPathCompleteOperation[] {
    return this.onQuestionPathCompleteOperations;
  }

  /**
   * The operations that the proposed answers had queued. They count again after an undo, so a saved walk needs them
   * too.
   */
  getOperationsSetAside(): OnQuestionPathCompleteOperation[] {
    return this.feedbackProposalArray.flatMap((proposal) => this.operationsSetAside.get(proposal) ?? []);
  }

  async closeQuestionPathAsync(): Promise<void> {
    this.currentQuestion = undefined;
    await this.completeAsync(QuestionPathCompletedReason.Closed);
  }

  /** Enters the sub-path of the reference; without one the walk goes on behind the current entry. */
  async goToQuestionPathAsync(reference: InstructionReference | undefined): Promise<void> {
    const entries = await this.getQuestionPathAsync(reference);
    const firstEntry = entries[0];
    if (firstEntry) this.jumpToNextLevel(firstEntry, entries);
    else await this.goToNextSiblingAsync();
  }

  async goToNextSiblingAsync(): Promise<void> {
    while (this.currentQuestion && this.currentLevel) {
      const visitor = new GoToNextSiblingChoiceVisitor(
        this.currentQuestion,
        this.currentLevel,
        this.exitRecursiveLoop,
        this.automaticAnswerProvider,
        this.planningDataProvider,
        this.nextAnsweredEntry,
      );
      await visitor.executeAsync();
      this.exitRecursiveLoop = visitor.exitRecursiveLoop;
      if (visitor.stayOnCurrentQuestion) return this.askNext(this.currentQuestion);

      const nextEntry = this.currentQuestionLevelList[this.currentQuestionIndex + 1];
      if (nextEntry) this.currentQuestionIndex += 1;
      if (nextEntry || this.levelStack.length === 0) return this.askNext(nextEntry);
      this.jumpToPreviousLevel();
    }
  }

  getCurrentLevel(): QuestionPathLevelTracker | undefined {
    return this.currentLevel;
  }

  setExitRecursiveLoop(exitRecursiveLoop: boolean): void {
    this.exitRecursiveLoop = exitRecursiveLoop;
  }

  setPlanningContext(planningContext: PlanningContextProxy | undefined): void {
    this.currentPlanningContext = planningContext;
  }

  getPlanningContext(): PlanningContextProxy | undefined {
    return this.currentPlanningContext;
  }

  addOnQuestionPathCompleteOperation(operation: OnQuestionPathCompleteOperation | undefined): void {
    if (operation)
      this.onQuestionPathCompleteOperations = [...this.onQuestionPathCompleteOperations, operation];
  }

  initialize(): void {
    this.currentFeedbackId = 0;
    this.feedbackMap = new Map();
    this.levelStack = [];
    this.onQuestionPathCompleteOperations = [];
    this.feedbackProposalArray = [];
    this.exitRecursiveLoop = false;
    this.currentPlanningContext = this.rootPlanningContext;
    this.currentQuestion = undefined;
    this.currentLevel = undefined;

    const entries = withoutEmptyPlaces(this.questionPath.entries);
    const firstEntry = entries[0];
    if (firstEntry) this.openLevel(firstEntry, entries);
  }

  /** Answers all that needs no driver. True when at least the current question was answered. */
  async answerCurrentQuestionAutomaticallyAsync(timestamp?: number): Promise<boolean> {
    let answerCount = 0;
    for (;;) {
      const entry = this.currentQuestion;
      const automaticAnswer = await this.automaticAnswerProvider.getAutomaticAnswerAsync(entry);
      if (!entry || !automaticAnswer) break;
      if (answerCount === maximumAutomaticAnswers) {
        throw new Error(
          `The question path never comes to a question: entry ${entry.id} follows ${answerCount} automatic answers.`,
        );
      }
      await this.answerAndMoveOnAsync(
        entry,
        this.getProposalOf(entry)?.entryData ?? automaticAnswer,
        timestamp,
      );
      answerCount += 1;
    }
    if (answerCount === 0) return false;
    await this.notifyObserversAsync(new QuestionPathNextQuestionReady(this.currentQuestion));
    return true;
  }

  registerObserver(observer: QuestionPathFeedbackObserver): void {
    this.observers.push(observer);
  }

  removeObserver(observer: QuestionPathFeedbackObserver): void {
    const index = this.observers.indexOf(observer);
    if (index >= 0) this.observers.splice(index, 1);
  }

  private async standAtAsync(
    feedbacks: readonly QuestionPathFeedback[],
    proposals: readonly QuestionPathFeedback[] = [],
    completeOperations: readonly OnQuestionPathCompleteOperation[] = [],
  ): Promise<void> {
    const sortedProposals = sortByFeedbackId(proposals);
    this.initialize();
    await this.replayAsync(sortByFeedbackId(feedbacks), sortedProposals[0]);
    this.feedbackProposalArray = sortedProposals;
    this.onQuestionPathCompleteOperations = this.setOperationsAside(sortedProposals, completeOperations);
  }

  /**
   * Whether the walk waits at a question that the driver has answered himself. A buffer that was filled since, often by
   * that very answer, could answer for him now, or the item that he picked could count as done, and he could never
   * change his answer. Only a choice without any option left is still passed over.
   */
  private async isAskedAgainAsync(feedback: QuestionPathFeedback | undefined): Promise<boolean> {
    const entry = this.currentQuestion;
    if (!feedback || feedback.entryData.isAutoGenerated || feedback.entry.id !== entry?.id) return false;
    const answer = await this.automaticAnswerProvider.getAutomaticAnswerAsync(entry);
    return answer?.type !== EntryDataType.Empty;
  }

  private async answerAndMoveOnAsync(
    entry: Entry,
    answer: EntryData,
    timestamp: number | undefined,
  ): Promise<void> {
    const isNewFeedback = await this.compareWithProposalsAsync(entry, answer);
    const planningContext = await this.getPlanningContextOf(answer);
    const feedback = this.recordFeedback(entry, answer, timestamp, planningContext);
    await this.notifyObserversAsync(new QuestionPathFeedbackEntered(feedback, isNewFeedback));
    await this.handleFeedbackDataAsync(feedback, isNewFeedback);
    this.incrementFeedbackId();
    this.updateCurrentLevelTracker();
    await answer.acceptAsync(this.nextEntryDeterminer);
  }

  /** The planning item that the answer names, else the one that the walk has come to. */
  private async getPlanningContextOf(answer: EntryData): Promise<PlanningContextProxy | undefined> {
    return (await this.planningContextProvider.getPlanningContext(answer)) ?? this.currentPlanningContext;
  }

  /**
   * Whether the answer is new. The same answer as before the rewind keeps the later proposals; any other answer makes
   * them void. The first proposal is not reported as removed, because the new answer takes its place.
   */
  private async compareWithProposalsAsync(entry: Entry, answer: EntryData): Promise<boolean> {
    if (this.getProposalOf(entry)?.entryData.equals(answer)) {
      this.goToNextProposedAnswer();
      return false;
    }
    await this.takeBackAsync(this.feedbackProposalArray);
    for (const proposal of this.feedbackProposalArray.slice(1)) {
      await this.notifyObserversAsync(new QuestionPathFeedbackRemoved(proposal));
    }
    this.feedbackProposalArray = [];
    return true;
  }

  private recordFeedback(
    entry: Entry,
    answer: EntryData,
    timestamp: number | undefined,
    planningContext: PlanningContextProxy | undefined,
  ): QuestionPathFeedback {
    const feedbackId = this.currentFeedbackId;
    const feedback = new QuestionPathFeedback(
      this.questionPath,
      feedbackId,
      timestamp,
      entry,
      answer,
      planningContext,
    );
    if (this.feedbackMap?.has(feedbackId)) {
      // A provisional answer, or one whose handling failed, has queued its operations already.
      this.onQuestionPathCompleteOperations = this.onQuestionPathCompleteOperations.filter(
        (operation) => operation.feedbackId !== feedbackId,
      );
    }
    this.feedbackMap?.set(feedbackId, feedback);
    this.areProposalsVoid = true;
    return feedback;
  }

  private async handleFeedbackDataAsync(
    { entry, entryData, feedbackId }: QuestionPathFeedback,
    isNewFeedback: boolean,
  ): Promise<void> {
    await this.answerHandler?.handleAsync(entry, entryData, feedbackId, isNewFeedback);
  }

  private async takeBackAsync(feedbacks: readonly QuestionPathFeedback[]): Promise<void> {
    for (const { entry, entryData } of feedbacks) await this.answerHandler?.takeBackAsync?.(entry, entryData);
  }

  private async replayAsync(
    feedbacks: readonly QuestionPathFeedback[],
    firstProposal: QuestionPathFeedback | undefined,
  ): Promise<void> {
    try {
      for (const [index, feedback] of feedbacks.entries()) {
        const entry = this.currentQuestion;
        if (!entry) {
          throw new Error(
            `Could not restore the entry feedback. No question is left for the answer to entry ${feedback.entry.id}.`,
          );
        }
        if (feedback.entry.id !== entry.id) {
          throw new Error(
            `Could not restore the entry feedback. Entry id mismatch; expected ${entry.id}, got ${feedback.entry.id}.`,
          );
        }
        this.currentFeedbackId = feedback.feedbackId;
        feedback.entry = entry;
        // The planning item is not saved with the answer.
        feedback.planningContext ??= await this.getPlanningContextOf(feedback.entryData);
        this.feedbackMap?.set(feedback.feedbackId, feedback);
        this.incrementFeedbackId();
        this.updateCurrentLevelTracker();
        this.nextAnsweredEntry = (feedbacks[index + 1] ?? firstProposal)?.entry;
        await feedback.entryData.acceptAsync(this.nextEntryDeterminer);
      }
    } finally {
      this.nextAnsweredEntry = undefined;
    }
  }

  private incrementFeedbackId(): void {
    this.currentFeedbackId += 1;
  }

  private updateCurrentLevelTracker(): void {
    if (!this.currentLevel || !this.currentQuestion) return;
    this.currentLevel.stoppedAtEntry = this.currentQuestion;
    this.currentLevel.stoppedAtEntryIndex = this.currentQuestionIndex;
  }

  private goToNextProposedAnswer(): void {
    this.feedbackProposalArray = this.feedbackProposalArray.slice(1);
  }

  /** Keeps the operations of these answers for an undo and gives the others. */
  private setOperationsAside(
    feedbacks: readonly QuestionPathFeedback[],
    operations: readonly OnQuestionPathCompleteOperation[],
  ): OnQuestionPathCompleteOperation[] {
    const others = new Set(operations);
    for (const feedback of feedbacks) {
      const own = operations.filter((operation) => operation.feedbackId === feedback.feedbackId);
      if (own.length > 0) this.operationsSetAside.set(feedback, own);
      for (const operation of own) others.delete(operation);
    }
    return [...others];
  }

  private getValidOnQuestionPathCompleteOperations(
    feedbackId: number,
  ): OnQuestionPathCompleteOperation[] | undefined {
    if (this.onQuestionPathCompleteOperations.length === 0) return undefined;
    return this.onQuestionPathCompleteOperations.filter((operation) => operation.feedbackId < feedbackId);
  }

  private async handleCanceledData(): Promise<void> {
    for (const feedbacks of [this.getFeedbackArray() ?? [], this.feedbackProposalArray]) {
      await this.takeBackAsync(feedbacks);
      if (feedbacks.length > 0) await this.notifyObserversAsync(new QuestionPathCanceledData(feedbacks));
    }
  }

  private async triggerQuestionPathCompleteOperationsAsync(): Promise<void> {
    const operations = this.onQuestionPathCompleteOperations;
    if (operations.length > 0) {
      await this.notifyObserversAsync(new HandleQuestionPathCompleteOperations(operations));
    }
    this.onQuestionPathCompleteOperations = [];
  }

  private async getQuestionPathAsync(reference: InstructionReference | undefined): Promise<Entry[]> {
    if (reference?.type !== InstructionType.LoadQuestionPath) return [];
    return withoutEmptyPlaces((await this.questionPathProvider?.getQuestionPathAsync(reference)) ?? []);
  }

  private jumpToNextLevel(firstEntry: Entry, entries: Entry[]): void {
    if (this.currentLevel) {
      this.currentLevel.exitRecursiveLoop = this.exitRecursiveLoop;
      this.levelStack.push(this.currentLevel);
    }
    this.exitRecursiveLoop = false;
    this.openLevel(firstEntry, entries);
  }

  private openLevel(firstEntry: Entry, entries: Entry[]): void {
    this.currentQuestion = firstEntry;
    this.currentQuestionIndex = 0;
    this.currentQuestionLevelList = entries;
    this.currentLevel = new QuestionPathLevelTracker(firstEntry, 0, entries, this.currentPlanningContext);
  }

  /** The entry is of the current level. Without one the walk has come to its end. */
  private askNext(entry: Entry | undefined): void {
    const isAskedAgain = entry === this.currentQuestion;
    if (entry && picksFromLevel(entry, isAskedAgain, this.currentPlanningContext)) {
      this.currentPlanningContext = this.currentLevel?.planningContext;
    }
    this.currentQuestion = entry;
  }

  /** Back to the entry that opened the finished sub-path. */
  private jumpToPreviousLevel(): void {
    const level = this.levelStack.pop();
    if (!level) return;
    this.currentLevel = level;
    this.currentQuestion = level.stoppedAtEntry;
    this.currentQuestionIndex = level.stoppedAtEntryIndex;
    this.currentQuestionLevelList = level.levelEntries;
    this.currentPlanningContext = level.planningContext;
    this.exitRecursiveLoop = level.exitRecursiveLoop;
  }

  /** Each observer is done with the notification before the next one gets it, and before the walk goes on. */
  private async notifyObserversAsync(notification: QuestionPathNotification): Promise<void> {
    for (const observer of [...this.observers]) await observer.receiveNotificationAsync(notification);
  }
}

/**
 * Whether the driver picks an item for which the walk has to go back to what the level is about, mostly the place. An
 * order without questions of its own stays the subject of the questions behind it, but no other order can be picked under
 * it. Its products can, and only when they are asked for again, all of the place count.
 */
function picksFromLevel(
  { instructionType }: Entry,
  isAskedAgain: boolean,
  subject: PlanningContextProxy | undefined,
): boolean {
  if (instructionType === InstructionType.SetJob) return true;
  const isUnderProduct = subject?.planningLevel === PlanningLevelType.Product;
  return instructionType === InstructionType.SetProduct && (isAskedAgain || isUnderProduct);
}

function sortByFeedbackId<Item extends { feedbackId: number }>(items: readonly Item[]): Item[] {
  return [...items].sort((first, second) => first.feedbackId - second.feedbackId);
}

function withoutEmptyPlaces(entries: readonly (Entry | undefined)[]): Entry[] {
  return entries.filter((entry) => entry !== undefined);
}
