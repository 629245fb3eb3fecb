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

/** A question can be about one option of its form alone. */
const isAboutOption: Covers = (question, root, form) => {
  const { singleItemId = allItems } = question.entry as { singleItemId?: number };
  if (!isAtItem(question, root)) return false;
  if (singleItemId === allItems) return true;
  const item = (form as Partial<ProblemForm> | undefined)?.getSingleItem?.(singleItemId);
  return !item || String(item.index) === root.entryData;
};

/** Whether the answer names images of the group. The question that waits has no answer yet, and may have any. */
const namesImages: Covers = ({ entryData }, { groupKey }) =>
  !entryData ||
  // A picture's name goes on with the time at which it was taken.
  [...getImageNames([entryData])].some(
    (name) => name.startsWith(groupKey) && !/\D/.test(name.slice(groupKey.length)),
  );

const { Problem, ExtraInfo, PalletInfo, Signature, DocumentScan, Picture } = FormFeatureType;

/** Which questions ask for the answers to a form. Scanned goods stay checked off in the planning, whatever is asked. */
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

/** Whether one of the questions still asks for the answer to a form that the record stands for. */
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
