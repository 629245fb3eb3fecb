import type {
  Action,
  ActionType,
  Entry,
  EntryData,
  ModuleViewType,
  OnQuestionPathCompleteOperation,
  PlanningContextProxy,
  QuestionPathFeedback,
} from 'questionpath';
import type { questionPathLoadingStates } from '../../core/constants/questionPathLoadingStates';
import type { JobItem } from '../../planning/data/JobItem';
import type { PlanningHyperLink } from '../../planning/data/PlanningHyperLink';
import type { PlanningItem } from '../../planning/data/PlanningItem';
import type { PlanningShare } from '../../planning/data/PlanningShare';
import type { ProductItem } from '../../planning/data/ProductItem';
import type { FormDataItem } from '../forms/FormDataItem';
import type { QuestionPathForm } from '../forms/QuestionPathForm';
import type { QuestionPathFormFeedback } from '../forms/QuestionPathFormFeedback';
import type { QuestionPathTabIndex } from './QuestionPathTabIndex';

/** The question path of one kind of action: an activity and a registration run side by side. */
export interface ActionState {
  loadingState: questionPathLoadingStates;
  /** The action that runs. Its own list of entries is empty. */
  currentAction?: Action;
  currentActionTime?: Date;
  /** What the driver can start. */
  actions: Action[];
  /** Absent when the path needs no further answer. */
  currentQuestion?: Entry;
  currentFeedback?: QuestionPathFeedback;
  /** The entries of `feedbacks`, in the same order. */
  answeredQuestions: Entry[];
  feedbacks: QuestionPathFeedback[];
  /** Earlier answers that an edit turned into proposals. */
  proposals: QuestionPathFeedback[];
  selectedPlanningIds: number[];
  completeOperations: OnQuestionPathCompleteOperation[];
  lastQuestion?: Entry;
  lastAnswer?: EntryData;
  isUserEditingQuestion: boolean;
  /** The planning items that an entry found, by the entry's id. */
  ltcRefs: ReadonlyMap<number, number[]>;
  planningContext?: PlanningContextProxy;
  /** What the path was started for. `planningContext` goes down to single jobs and products on the way. */
  rootPlanningContext?: PlanningContextProxy;
}

/** The forms that the driver fills in beside the running activity. */
export interface FormsState {
  currentForm?: QuestionPathForm;
  feedbacks: QuestionPathFormFeedback[];
  /** The action that the forms belong to. */
  currentAction?: Action;
  /** After a restart an ISO 8601 text. */
  currentActionTime?: Date | string;
  currentAnswer?: FormDataItem;
  planningContext?: PlanningContextProxy;
}

export interface ScannedPage {
  docSessionId: string;
  base64: string;
  attachment: { uri: string };
}

export interface AttachedImage {
  docSessionId: string;
  base64: string;
  attachment: { id: string; uri: string };
}

export interface SelectedDocType {
  /** Position of the source in its list. */
  key?: number;
  /** A kind of a form is known by its choice, one of the instruction set by its id. */
  choiceIndex?: number;
  docTypeUniqueId?: number;
  text?: string;
  textId?: number;
}

export interface QuestionPathState {
  loadingState: questionPathLoadingStates;
  activeTabIndex: QuestionPathTabIndex;
  /** The action to start after the current path. */
  nextActionId?: number;
  /** The view to open after the current path. */
  nextViewId?: ModuleViewType;
  showWhatHappensPopup: boolean;
  showIncompleteWorkflowPopup: boolean;
  pauseTripAction: { id: number; type: number };
  activities: ActionState;
  registrations: ActionState;
  intBuffers: ReadonlyMap<number, number>;
  /** A whole number stands here as text, such as "5.0". */
  doubleBuffers: ReadonlyMap<number, number | string>;
  stringBuffers: ReadonlyMap<number, string>;
  /** Which kind of action the question-path screen shows. */
  qpDetails: { actionType?: ActionType; visible: boolean };
  scannedPages: ScannedPage[];
  attachedImages: AttachedImage[];
  setPicturesLevel?: unknown;
  isQPCameraVisible: boolean;
  isQPCameraTimeOut: boolean;
  isDocumentType: boolean;
  selectedDocType?: SelectedDocType;
  searchText?: string;
  isSearchBarVisible: boolean;
  allowBack: boolean;
  title?: string;
  signatureImage: { image?: string; uid?: string; comment?: string };
  forms: FormsState;
  jobsByLevel: JobItem[];
  /** The current entry has an input error. */
  entryError: boolean;
  /** "Next" was pressed with an error. */
  nextError: boolean;
  loadISManually: boolean;
  productsByLevel: ProductItem[];
  specialPalletVisible: boolean;
  palletEntryVisible: boolean;
  /** Percentages of running downloads. */
  hyperlinkDocumentProgress: Readonly<Record<string, number>>;
  hyperlinks: { all?: PlanningHyperLink[]; inProgress: PlanningHyperLink[]; done: PlanningHyperLink[] };
  shares: { all: PlanningShare[]; done: PlanningShare[] };
  stcPlanningItems: PlanningItem[];
  /** Position of the earlier answer that the driver looks at again; -1 for none. */
  currentFeedbackIndex: number;
  /** The answers as they were when the driver went back to an earlier one. */
  previousFeedbacks: QuestionPathFeedback[];
  isSearchButton: boolean;
  focusedAlphanumericId?: number;
  showOdometer: boolean;
  odoMeterValue?: number;
  startQp: boolean;
  /** The screen is busy. */
  processing: boolean;
  /** The registration that was sent together with the started action. */
  regId?: number;
  /** Changed since the last upload. */
  uploadImageChanges: boolean;
  uploadDocChanges: boolean;
  uploadSignatureChanges: boolean;
  isEntryLoading: boolean;
}
