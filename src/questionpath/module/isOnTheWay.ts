import {
  allItems,
  type Entry,
  type EntryData,
  FormFeatureType,
  InstructionType,
  type PlanningContextProxy,
  type ProblemForm,
  type QuestionPathForm,
  type QuestionPathFormFeedback,
} from 'questionpath';
import { getImageNames } from '../state/QuestionPathState';

/** A question that the driver has answered, or the one that waits for him. */
export interface PassedQuestion {
  entry: Entry;
  entryData?: EntryData;
  planningContext?: PlanningContextProxy;
}

type Covers = (question: PassedQuestion, root: QuestionPathFormFeedback, form?: QuestionPathForm) => boolean;

const isAtItem: Covers = ({ planningContext }, root) =>
  planningContext?.planningId === root.planningContext.planningId &&
  planningContext.planningLevel === root.planningContext.planningLevel;

/** Some questions are about a single option of their form. */
const isAboutOption: Covers = (question, root, form) => {
  const { singleItemId = allItems } = question.entry as { singleItemId?: number };
  if (!isAtItem(question, root)) return false;
  if (singleItemId === allItems) return true;
  const item = (form as Partial<ProblemForm> | undefined)?.getSingleItem?.(singleItemId);
  return !item || String(item.index) === root.entryData;
};

/** Whether the answer names images of the group. The question that waits has no answer yet, so any may be its own. */
const namesImages: Covers = ({ entryData }, { groupKey }) =>
  !entryData ||
  // The name of a picture is that of its group, with the time at which it was taken.
  [...getImageNames([entryData])].some(
    (name) => name.startsWith(groupKey) && !/\D/.test(name.slice(groupKey.length)),
  );

const { Problem, ExtraInfo, PalletInfo, Signature, DocumentScan, Picture } = FormFeatureType;

/**
 * The kinds of questions that ask for each kind of form. Scanned products are missing: they stay checked off in the
 * planning, whatever the path asks.
 */
const questionsOf: {
  readonly [Type in FormFeatureType]?: [kinds: readonly InstructionType[], covers: Covers];
} = {
  [Problem]: [[InstructionType.SetProblem], isAboutOption],
  [ExtraInfo]: [[InstructionType.SetExtraInfo], isAboutOption],
  [PalletInfo]: [[InstructionType.SetPallet], isAboutOption],
  [Signature]: [[InstructionType.SetSignature], isAtItem],
  [DocumentScan]: [[InstructionType.SetDocument, InstructionType.SetDocDocscan], namesImages],
  [Picture]: [[InstructionType.SetPicture, InstructionType.SetDocPicture], namesImages],
};

/** Whether the path still leads to a question that asks for this answer to a form. */
export function isOnTheWay(
  root: QuestionPathFormFeedback,
  questions: readonly PassedQuestion[],
  form: QuestionPathForm | undefined,
): boolean {
  const known = questionsOf[root.featureType];
  if (!known) return true;
  const [kinds, covers] = known;
  return questions.some(
    (question) => kinds.includes(question.entry.instructionType) && covers(question, root, form),
  );
}
