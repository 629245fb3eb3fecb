import type {
  Action,
  ActionType,
  BufferType,
  Entry,
  EntryData,
  FormDataItem,
  ModuleViewType,
  OnQuestionPathCompleteOperation,
  PlanningContextProxy,
  QuestionPathFeedback,
  QuestionPathForm,
  QuestionPathFormFeedback,
} from 'questionpath';
import type { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { JobItem, PlanningItem, ProductItem } from '@/planningstore/planningItems';
import type { PlanningHyperLink, PlanningShare } from '@/planningstore/planningLinks';
import type {
  AttachedImage,
  QuestionPathTabIndex,
  ScannedPage,
  SelectedDocType,
  SentImages,
} from './QuestionPathState';

/** All actions of the question-path slice. `QuestionPathPayloads` has their payloads. */
export const questionPathActionTypes = {
  // The instruction set and the life of a path.
  clearAllData: 'QP_CLEAR_ALL_DATA',
  setResetQuestionPath: 'SET_RESET_QUESTION_PATH',
  setDbLoadingState: 'QP_UPDATE_DB_LOADING_STATE',
  setQpLoadingState: 'QP_UPDATE_QP_LOADING_STATE',
  setNextQuestion: 'QP_SET_NEXT_QUESTION',
  answerQuestion: 'QP_ANSWER_QUESTION',
  finishedQp: 'QP_FINISHED',
  canceledQp: 'QP_CANCELED',
  editQuestion: 'QP_EDIT_QUESTION',
  undoRewind: 'QP_UNDO_REWIND',
  setBuffer: 'QP_SET_BUFFER',
  clearBuffer: 'QP_CLEAR_BUFFER',
  setLtcRefs: 'QP_SET_LTC_REFS',
  clearLtcRefs: 'QP_CLR_LTC_REFS',
  setStatusBefore: 'QP_SET_STATUS_BEFORE',
  setUserEditingQuestion: 'SET_USER_EDITING_QUESTION',
  setLastQuestion: 'SET_LAST_QUESTION',
  setLastAnswer: 'SET_LAST_ANSWER',
  setQpPlanningContext: 'SET_QP_PLANNING_CONTEXT',
  setPlanningContext: 'SET_PLANNING_CONTEXT',
  setNextActionId: 'QP_SET_NEXT_ACTION_ID',
  setNextView: 'QP_SET_NEXT_VIEW',
  setPauseTripAction: 'QP_SET_PAUSE_TRIP_ACTION',
  setRegistrationId: 'SET_REGISTRATION_ID',
  loadISManually: 'LOAD_IS_MANUALLY',

  // Recorded answers.
  setFeedback: 'QP_SET_FEEDBACK',
  setFeedbacks: 'QP_SET_FEEDBACKS',
  updateFeedback: 'QP_UPDATE_FEEDBACK',
  changeAnswer: 'QP_CHANGE_ANSWER',
  currentFeedback: 'CURRENT_FEEDBACK',
  currentFeedbackIndex: 'CURRENT_FEEDBACK_INDEX',
  previousFeedbacks: 'PREVIOUS_FEEDBACKS',

  // Forms of the landing page.
  setQpFormAction: 'SET_QP_FORM_ACTION',
  setQpForm: 'SET_QP_FORM',
  setQpFormAnswer: 'SET_QP_FORM_ANSWER',
  setQpFormFeedback: 'SET_QP_FORM_FEEDBACK',
  clearQPFormData: 'CLEAR_QP_FORM_DATA',

  // Pictures, documents, signature, links.
  capturePicture: 'STORE_CAPTURED_PICTURE',
  deletePicture: 'DELETE_PICTURE',
  deleteAllPictures: 'DELETE_ALL_PICTURES',
  updateSetPictureEntryLevel: 'UPDATE_SET_PICTURE_LEVEL',
  getDocument: 'STORE_DOCUMENT',
  deleteDocument: 'DELETE_DOCUMENT',
  deleteAlldocuments: 'DELETE_ALL_DOCUMENTS',
  settleRemovedImages: 'SETTLE_REMOVED_IMAGES',
  setSignatureImage: 'SET_SIGNATURE_IMAGE',
  setSentImages: 'SET_SENT_IMAGES',
  setHyperlinkDocumentProgress: 'SET_HYPERLINK_DOCUMENT_PROGRESS',
  addInProgressHyperlink: 'ADD_IN_PROGRESS_HYPERLINK',
  addDoneHyperlink: 'ADD_DONE_HYPERLINK',
  addDoneShare: 'ADD_DONE_SHARE',
  addAllHyperlinks: 'ADD_ALL_HYPERLINKS',
  addAllShares: 'ADD_ALL_SHARES',

  // What the screens show.
  updateTabNavigationIndex: 'QP_UPDATE_ACTIVE_TAB',
  showWhatHappensPopup: 'QP_SHOW_WHAT_HAPPENS_POPUP',
  showIncompleteWorkflowPopup: 'QP_SHOW_INCOMPLETE_QP_POPUP',
  setQpDetails: 'QP_SET_DETAILS',
  setQPCameraVisible: 'SET_QP_CAMERA_VISIBLE',
  setQPCameraTimeOut: 'SET_QP_CAMERA_TIMEOUT',
  showDocumentType: 'SHOW_DOCUMENT_TYPE',
  setSearchBarVisible: 'SET_SEARCH_BAR_VISIBLE',
  allowBack: 'ALLOW_BACK',
  updateSearchText: 'UPDATE_SEARCH_TEXT',
  setSelectedDocType: 'SET_SELECTED_DOCTYPE',
  setSearchButton: 'SEARCH_BUTTON',
  setOdometer: 'SET_ODOMETER',
  startQp: 'START_QP',
  clearAllProducts: 'CLEAR_ALL_PRODUCTS',
  focusedAlphanumericId: 'FOCUSED_ALPHANUMERIC_ID',
  setProcessing: 'SET_PROCESSING',
  setJobsByLevel: 'SET_JOBS_LEVEL',
  setProductsByLevel: 'SET_PRODUCTS_LEVEL',
  setEntryError: 'SET_ENTRY_ERROR',
  setNextPressedError: 'NEXT_PRESSED_ERROR',
  setSpecialPalletVisible: 'SET_SPECIAL_PALLET_VISIBLE',
  setPalletEntryVisible: 'SET_PALLET_ENTRY_VISIBLE',
  addSTCPlanningItems: 'ADD_STC_PLANNING_ITEMS',
  setIsEntryLoading: 'SET_IS_ENTRY_LOADING',
  setScanConfigValidation: 'SET_SCAN_CONFIG_VALIDATION',
} as const;

/** The kind of the path that the action is about. The reducer refuses an action without it. */
interface OfKind {
  actionType: ActionType | undefined;
}

/** The payload of each action, by its key in `questionPathActionTypes`. */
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
    odoMeter?: number;
    imagesOfRun?: number;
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
  /** `isDiscarded`: the next work at the place takes the place of this one. */
  finishedQp: OfKind & { isDiscarded?: boolean };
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
  setStatusBefore: OfKind & { planningId: number; status: PlanningStatus };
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
  /** Replaces an earlier answer. What the driver is entering on screen stays. */
  changeAnswer: OfKind & { feedback: QuestionPathFeedback };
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
  settleRemovedImages: { isAnswered: boolean };
  setSignatureImage: { image?: string; uid?: string; comment?: string } | undefined;
  /** A `sent` without images removes the record. */
  setSentImages: { uid: string; sent: SentImages };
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
  /** Without `docSessionId` the type is set for all pages, without `actionType` for the path on screen. */
  setSelectedDocType: { docType?: SelectedDocType; docSessionId?: string; actionType?: ActionType };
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
