import type {
  Action,
  DocumentData,
  Entry,
  EntryData,
  ExactNumber,
  FormDataItem,
  ModuleViewType,
  OnQuestionPathCompleteOperation,
  PlanningContextProxy,
  QuestionPathFeedback,
  QuestionPathForm,
  QuestionPathFormFeedback,
  SetPictureData,
  SignatureData,
} from 'questionpath';
import { ActionType } from 'questionpath/enumerations/ActionType';
import type { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { JobItem, PlanningItem, ProductItem } from '@/planningstore/planningItems';
import type { PlanningHyperLink, PlanningShare } from '@/planningstore/planningLinks';

/** The folder of all files that belong to workflows. */
export { documentsFolder as rootQPPath } from '@/platform/files/files';

/** The tabs of the question-path screen. */
export enum QuestionPathTabIndex {
  Overview = 0,
  Questions = 1,
}

/**
 * What the answers call their images: a picture has an id of its own, scanned pages have that of their document, and a
 * signature stands in its answer.
 */
export const getImageNames = (answers: readonly (EntryData | undefined)[]): ReadonlySet<string> =>
  new Set(
    answers.flatMap((answer) => {
      const { pictureIds, documentSessionId, signatureImageFile } = (answer ?? {}) as Partial<
        SetPictureData & DocumentData & SignatureData
      >;
      return pictureIds?.map(String) ?? documentSessionId ?? (signatureImageFile || []);
    }),
  );

/** The question path of one kind of action: an activity and a registration run side by side. */
export interface ActionState {
  loadingState: questionPathLoadingStates;
  /** The action that runs. Its own list of entries is empty. */
  currentAction?: Action;
  currentActionTime?: Date;
  /** The mileage that the driver gave when he started it. */
  startOdoMeter?: number;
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
  /** The question that waits while the driver looks back, and what he has begun to answer there. */
  lastQuestion?: Entry;
  lastAnswer?: EntryData;
  isUserEditingQuestion: boolean;
  /** The planning items that an entry found, by the entry's id. */
  ltcRefs: ReadonlyMap<number, number[]>;
  /** Of the planning items that answers have checked off, by the item's id. */
  statusesBefore: Readonly<Record<number, PlanningStatus>>;
  planningContext?: PlanningContextProxy;
  /** The kind of document that the driver has chosen last, as the proposal for the next one. */
  selectedDocType?: SelectedDocType;
  /** Its start, by which its images are named. A path that an older build has begun goes on without. */
  imagesOfRun?: number;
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
  /** All pages of a document have the same. */
  docType?: SelectedDocType;
}

export interface AttachedImage {
  docSessionId: string;
  base64: string;
  attachment: { id: string; uri: string };
}

export interface SentImages {
  /** The run of the path whose question it was. */
  askedBy: number;
  /** Tell one picture, page or signature from another. */
  names: readonly string[];
  comment: string;
  docType?: number;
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
  /** The same, but only until that or another action has begun. A restart does not forget it. */
  owedActionId?: number;
  /** The view to open after the current path. */
  nextViewId?: ModuleViewType;
  showWhatHappensPopup: boolean;
  showIncompleteWorkflowPopup: boolean;
  pauseTripAction: { id: number; type: number };
  activities: ActionState;
  registrations: ActionState;
  intBuffers: ReadonlyMap<number, ExactNumber>;
  /** A whole number stands here as text, such as "5.0". */
  doubleBuffers: ReadonlyMap<number, ExactNumber>;
  stringBuffers: ReadonlyMap<number, string>;
  /** The vehicle that these were counted in. Its odometer says nothing about the next one's. */
  buffersOf?: string;
  /** Which kind of action the question-path screen shows. */
  qpDetails: { actionType?: ActionType; visible: boolean };
  scannedPages: ScannedPage[];
  attachedImages: AttachedImage[];
  setPicturesLevel?: unknown;
  isQPCameraVisible: boolean;
  isQPCameraTimeOut: boolean;
  isDocumentType: boolean;
  searchText?: string;
  isSearchBarVisible: boolean;
  allowBack: boolean;
  title?: string;
  /** Of the question that `uid` names. */
  signatureImage: { image?: string; uid?: string; comment?: string };
  /** What the office has of the images of each question, by the id that they are sent under. */
  sentImages: Readonly<Record<string, SentImages>>;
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
  isEntryLoading: boolean;
}

/** Where the state keeps the running path of a kind of action. */
export function getActionTypeName(actionType: ActionType | undefined): 'activities' | 'registrations' {
  return actionType === ActionType.Activity ? 'activities' : 'registrations';
}

/** Tells one run of a path from every other, as its start does for the office. */
export const getRun = (state: QuestionPathState, actionType: ActionType | undefined): number =>
  Number(state[getActionTypeName(actionType)].currentActionTime);

/** The answers without those that are to be asked for again. While a changed answer is recorded, the state has both. */
export function getStandingAnswers<Answer extends { feedbackId: number }>(
  feedbacks: readonly Answer[],
  proposals: readonly Answer[],
): Answer[] {
  const proposed = new Set(proposals.map(({ feedbackId }) => feedbackId));
  return feedbacks.filter(({ feedbackId }) => !proposed.has(feedbackId));
}

/** In the order of the questions, with those that are to be given again. */
export const getAllAnswers = <Answer extends { feedbackId: number }>(
  feedbacks: readonly Answer[],
  proposals: readonly Answer[],
): readonly Answer[] =>
  proposals.length > 0 ? [...getStandingAnswers(feedbacks, proposals), ...proposals] : feedbacks;

/** The earlier answer that the driver looks at again. */
export const getEditedFeedback = ({
  currentFeedback,
  feedbacks,
  proposals,
}: Pick<ActionState, 'currentFeedback' | 'feedbacks' | 'proposals'>): QuestionPathFeedback | undefined =>
  currentFeedback &&
  getAllAnswers(feedbacks, proposals).find(({ feedbackId }) => feedbackId === currentFeedback.feedbackId);

/**
 * He has gone back to an earlier answer, or is on his way from there, and the later ones wait to be offered again. On a
 * busy phone that answer stays on screen for a while after he has left it.
 */
export const isLookingBack = (path: ActionState): boolean =>
  path.isUserEditingQuestion || path.proposals.length > 0 || getEditedFeedback(path) !== undefined;
