import type {
  Action,
  ActionType,
  BufferType,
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
import type { AttachedImage, ScannedPage, SelectedDocType } from './QuestionPathState';
import type { QuestionPathTabIndex } from './QuestionPathTabIndex';
import { questionPathActionTypes } from './questionPathActionTypes';

/** Names one of the two running paths. Without a kind the reducer refuses the action. */
interface OfKind {
  actionType: ActionType | undefined;
}

/** What each action carries, by its key in `questionPathActionTypes`. */
export interface QuestionPathPayloads {
  clearAllData: undefined;
  setResetQuestionPath: object;
  setDbLoadingState: {
    state: questionPathLoadingStates;
    activities?: Action[];
    registrations?: Action[];
  };
  setQpLoadingState: OfKind & {
    state: questionPathLoadingStates;
    action?: Action;
    startTime?: Date;
    questionPathId?: number;
    planningContext?: PlanningContextProxy;
  };
  setNextQuestion: OfKind & { nextQuestion?: Entry; currentFeedback?: QuestionPathFeedback };
  answerQuestion: OfKind & {
    nextQuestion?: Entry;
    feedbacks?: QuestionPathFeedback[];
    proposals?: QuestionPathFeedback[];
    completeOperations?: OnQuestionPathCompleteOperation[];
    selectedPlanningIds?: number[];
    currentFeedback?: QuestionPathFeedback;
  };
  finishedQp: OfKind;
  canceledQp: OfKind;
  editQuestion: OfKind & {
    question?: Entry;
    feedback?: QuestionPathFeedback;
    selectedPlanningIds?: number[];
  };
  undoRewind: undefined;
  setBuffer: { bufferType: BufferType; index: number; value: number | string };
  clearBuffer: { bufferType: BufferType; index: number };
  setLtcRefs: OfKind & { entryId: number; planningIds: number[] };
  clearLtcRefs: OfKind;
  setUserEditingQuestion: OfKind & { isUserEditingQuestion: boolean };
  setLastQuestion: OfKind & { question?: Entry };
  setLastAnswer: OfKind & { answer?: EntryData };
  setQpPlanningContext: OfKind & { planningContext?: PlanningContextProxy };
  setPlanningContext: OfKind & { planningContext?: PlanningContextProxy };
  setNextActionId: { actionId?: number };
  setNextView: { viewId?: ModuleViewType };
  setPauseTripAction: { pauseTripActionId: number; pauseTripActionType: number };
  setRegistrationId: number | undefined;
  loadISManually: boolean;

  setFeedback: OfKind & { feedback?: QuestionPathFeedback };
  setFeedbacks: OfKind & { feedbacks?: QuestionPathFeedback[] };
  updateFeedback: OfKind & { feedback: QuestionPathFeedback };
  currentFeedback: OfKind & { feedback?: QuestionPathFeedback };
  currentFeedbackIndex: number;
  previousFeedbacks: QuestionPathFeedback[] | undefined;

  setQpFormAction: { action?: Action; actionTime?: Date; planningContext?: PlanningContextProxy };
  setQpForm: { form?: QuestionPathForm; planningContext?: PlanningContextProxy };
  setQpFormAnswer: { currentAnswer?: FormDataItem };
  setQpFormFeedback: { feedbacks: QuestionPathFormFeedback[] };
  clearQPFormData: undefined;

  capturePicture: { images: AttachedImage[]; cleanData?: boolean };
  deletePicture: number;
  deleteAllPictures: undefined;
  updateSetPictureEntryLevel: unknown;
  getDocument: ScannedPage;
  deleteDocument: number;
  deleteAlldocuments: undefined;
  setSignatureImage: { image?: string; uid?: string; comment?: string } | undefined;
  qpUploadStatus: { docUpload: boolean; imageUpload: boolean; signatureUpload: boolean };
  /** One key with its percentage. */
  setHyperlinkDocumentProgress: Record<string, number>;
  addInProgressHyperlink: { link: PlanningHyperLink };
  addDoneHyperlink: { link: PlanningHyperLink };
  addDoneShare: { shareLink: PlanningShare };
  addAllHyperlinks: { hyperlinks?: PlanningHyperLink[] };
  addAllShares: { shares: PlanningShare[] };

  updateTabNavigationIndex: { index: QuestionPathTabIndex };
  showWhatHappensPopup: { show: boolean };
  showIncompleteWorkflowPopup: { show: boolean };
  setQpDetails: { actionType?: ActionType; visible: boolean };
  setQPCameraVisible: { isQPCameraVisible: boolean };
  setQPCameraTimeOut: { isQPCameraTimeOut: boolean };
  showDocumentType: { isDocumentType: boolean };
  setSearchBarVisible: { isSearchBarVisible: boolean };
  allowBack: { allowBack: boolean; title?: string };
  updateSearchText: string | undefined;
  setSelectedDocType: { docType?: SelectedDocType };
  setSearchButton: { isSearchButton: boolean };
  setOdometer: { value: boolean };
  startQp: { odoMeter?: number; startQp: boolean };
  clearAllProducts: { products: ProductItem[] };
  focusedAlphanumericId: { id?: number };
  setProcessing: boolean;
  setJobsByLevel: { jobsByLevel: JobItem[] };
  setProductsByLevel: { productsByLevel: ProductItem[] };
  setEntryError: { error: boolean };
  setNextPressedError: { error: boolean };
  setSpecialPalletVisible: boolean;
  setPalletEntryVisible: boolean;
  addSTCPlanningItems: { planningItems: PlanningItem[] };
  setIsEntryLoading: boolean;
  setScanConfigValidation: unknown;
}

export type QuestionPathActionKey = keyof typeof questionPathActionTypes;

export type QuestionPathActionOf<Key extends QuestionPathActionKey> = {
  type: (typeof questionPathActionTypes)[Key];
} & (undefined extends QuestionPathPayloads[Key]
  ? { payload?: QuestionPathPayloads[Key] }
  : { payload: QuestionPathPayloads[Key] });

export type QuestionPathAction = {
  [Key in QuestionPathActionKey]: QuestionPathActionOf<Key>;
}[QuestionPathActionKey];

type PayloadArgument<Key extends QuestionPathActionKey> = undefined extends QuestionPathPayloads[Key]
  ? [payload?: QuestionPathPayloads[Key]]
  : [payload: QuestionPathPayloads[Key]];

/** An action of this slice, its payload checked against its type. */
export function questionPathAction<Key extends QuestionPathActionKey>(
  key: Key,
  ...[payload]: PayloadArgument<Key>
): QuestionPathActionOf<Key> {
  const type = questionPathActionTypes[key];
  return (payload === undefined ? { type } : { type, payload }) as QuestionPathActionOf<Key>;
}
