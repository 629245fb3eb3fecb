import { DelayedTextMessage } from '../completeoperations/DelayedTextMessage';
import { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import { Choice } from '../entries/Choice';
import type { Entry } from '../entries/Entry';
import { SetStringEntry } from '../entries/SetStringEntry';
import { VariableChoice } from '../entries/VariableChoice';
import { EmptyData } from '../entrydata/EmptyData';
import type { EntryData } from '../entrydata/EntryData';
import { StringData } from '../entrydata/StringData';
import { InstructionType } from '../enumerations/instructionSetFormat';
import { QuestionPathType } from '../enumerations/QuestionPathType';
import type { QuestionPathNotification } from '../notifications';
import { NotificationType, QuestionPathCompletedReason } from '../notifications';
import { QuestionPathTraverser } from '../traverser/QuestionPathTraverser';
import { ChoiceDetail, VariableChoiceDetail } from '../values/choiceDetails';
import { InstructionReference } from '../values/InstructionReference';
import type { PlanningContextProxy } from '../values/PlanningContextProxy';
import { QuestionPathImpl } from '../values/QuestionPathImpl';

type Entries = (Entry | undefined)[];
type Option = { opens?: number; exits?: boolean };

/** A question for the driver. */
export const question = (id: number) => new AlphaNumericEntry(id);

/** An entry that is answered without the driver. */
export const automatic = (id: number) => new SetStringEntry(id);

export const subPath = (id: number) => new InstructionReference(InstructionType.LoadQuestionPath, id, 0);

export const text = (data: string) => new StringData(data, false);

function addOptions(entry: Choice | VariableChoice, options: Option[]): void {
  for (const [index, { opens, exits = false }] of options.entries()) {
    const Detail = entry instanceof VariableChoice ? VariableChoiceDetail : ChoiceDetail;
    const detail = new Detail(entry, index, exits);
    if (opens !== undefined) detail.instructionReference = subPath(opens);
    entry.addChoiceDetail(detail);
  }
}

export function choice(id: number, options: Option[]): Choice {
  const entry = new Choice(id, false);
  addOptions(entry, options);
  return entry;
}

/** A choice that is asked again until the driver takes an option that exits. */
export function recursiveChoice(id: number, options: Option[]): Choice {
  const entry = new Choice(id, true);
  addOptions(entry, options);
  return entry;
}

export function recursiveVariableChoice(id: number, options: Option[]): VariableChoice {
  const entry = new VariableChoice(id, true);
  addOptions(entry, options);
  return entry;
}

function describe(notification: QuestionPathNotification): string {
  switch (notification.type) {
    case NotificationType.QuestionPathFeedbackEntered:
    case NotificationType.QuestionPathFeedbackUpdated: {
      const name = notification.type === NotificationType.QuestionPathFeedbackEntered ? 'entered' : 'updated';
      return `${name} ${notification.feedback.feedbackId}${notification.isNewFeedback ? '' : ' as before'}`;
    }
    case NotificationType.QuestionPathFeedbackRemoved:
      return `removed ${notification.removedFeedback.feedbackId}`;
    case NotificationType.QuestionPathNextQuestionReady:
      return `ready for ${notification.question?.id ?? 'nothing'}`;
    case NotificationType.QuestionPathCanceledData:
      return `canceled ${notification.canceledData.map((feedback) => feedback.feedbackId)}`;
    case NotificationType.HandleQuestionPathCompleteOperations:
      return `operations of ${notification.operations.map((operation) => operation.feedbackId)}`;
    case NotificationType.QuestionPathCompleted:
      return `completed: ${QuestionPathCompletedReason[notification.reason]}`;
  }
}

interface WalkOptions {
  subPaths?: Record<number, Entries>;
  planningContext?: PlanningContextProxy;
  /** Answers that are given without the driver, by entry id. */
  automaticAnswers?: Record<number, () => EntryData | undefined>;
  /** The entries whose answers queue a text message for the end of the path. */
  messagesAfter?: number[];
  selectableIds?: number[];
}

/** A traverser over a small path. Its notifications are written down in words. */
export function walkForTests(entries: Entries, options: WalkOptions = {}) {
  const { subPaths = {}, automaticAnswers = {}, messagesAfter = [], selectableIds = [] } = options;
  let sent: string[] = [];

  const traverser: QuestionPathTraverser = new QuestionPathTraverser(
    new QuestionPathImpl(1, QuestionPathType.PlyxQuestionPath, entries),
    options.planningContext,
    {
      async getAutomaticAnswerAsync(entry) {
        if (entry instanceof SetStringEntry) return new EmptyData(true);
        return entry && automaticAnswers[entry.id]?.();
      },
    },
    {
      attach() {},
      async handleAsync(entry, _entryData, feedbackId) {
        if (messagesAfter.includes(entry.id)) {
          traverser.addOnQuestionPathCompleteOperation(new DelayedTextMessage(feedbackId, `${entry.id}`));
        }
      },
    },
    { getQuestionPathAsync: async (reference) => subPaths[reference.id] },
    {
      getSelectableJobIdsAsync: async () => selectableIds,
      getSelectableProductIdsAsync: async () => selectableIds,
    },
  );
  traverser.registerObserver({
    async receiveNotificationAsync(notification) {
      sent.push(describe(notification));
    },
  });

  return {
    traverser,
    /** The notifications since the last call. */
    sent(): string[] {
      const notifications = sent;
      sent = [];
      return notifications;
    },
    currentId: () => traverser.getCurrentQuestion()?.id,
    answeredIds: () => traverser.getFeedbackArray()?.map((feedback) => feedback.entry.id),
    proposedIds: () => traverser.getProposalArray().map((feedback) => feedback.feedbackId),
    operationIds: () =>
      traverser.getOnQuestionPathCompleteOperations().map((operation) => operation.feedbackId),
    async answer(...answers: EntryData[]): Promise<void> {
      for (const answer of answers) await traverser.answerCurrentQuestionAsync(answer, 1000);
    },
  };
}
