import type { ActionType, BufferType, Entry, EntryData, QuestionPathFeedback } from 'questionpath';
import type { PlanningHyperLink, PlanningShare } from '@/planningstore/planningLinks';
import type {
  AttachedImage,
  QuestionPathTabIndex,
  ScannedPage,
  SelectedDocType,
} from '../state/QuestionPathState';
import { questionPathAction as action } from '../state/questionPathAction';

type Kind = ActionType | undefined;

/** Settings of a scan. */
export interface ScanOptions {
  confirmRequired?: boolean;
  unplannedAllowed?: boolean;
}

/** Actions that need nothing but their arguments. */
export const questionPathCreators = {
  updateSelectedTab: (index: QuestionPathTabIndex) => action('updateTabNavigationIndex', { index }),
  setBuffer: (bufferType: BufferType, index: number, value: number | string) =>
    action('setBuffer', { bufferType, index, value }),
  clearBuffer: (bufferType: BufferType, index: number) => action('clearBuffer', { bufferType, index }),
  showWhatHappensPopup: (show: boolean) => action('showWhatHappensPopup', { show }),
  showIncompleteWorkflowPopup: (show: boolean) => action('showIncompleteWorkflowPopup', { show }),
  setQpDetails: (actionType: Kind, visible: boolean) => action('setQpDetails', { actionType, visible }),
  setUserEditingQuestion: (actionType: Kind, isUserEditingQuestion: boolean) =>
    action('setUserEditingQuestion', { actionType, isUserEditingQuestion }),
  setLastQuestion: (actionType: Kind, question?: Entry) =>
    action('setLastQuestion', { actionType, question }),
  setLastAnswer: (actionType: Kind, answer?: EntryData) => action('setLastAnswer', { actionType, answer }),
  setQPCameraVisible: (isQPCameraVisible: boolean) => action('setQPCameraVisible', { isQPCameraVisible }),
  setQPCameraTimeOut: (isQPCameraTimeOut: boolean) => action('setQPCameraTimeOut', { isQPCameraTimeOut }),
  persistPicture: (images: AttachedImage[], cleanData = false) =>
    action('capturePicture', { images, cleanData }),
  showDocumentType: (isDocumentType: boolean) => action('showDocumentType', { isDocumentType }),
  setSearchBarVisible: (isSearchBarVisible: boolean) => action('setSearchBarVisible', { isSearchBarVisible }),
  allowBack: (allowBack: boolean, title?: string) => action('allowBack', { allowBack, title }),
  setEntryError: (error: boolean) => action('setEntryError', { error }),
  setNextError: (error: boolean) => action('setNextPressedError', { error }),
  setSignatureImage: (image?: string, uid?: string, comment?: string) =>
    action('setSignatureImage', { image, uid, comment }),
  addInProgressHyperlink: (link: PlanningHyperLink) => action('addInProgressHyperlink', { link }),
  addHyperlink: (link: PlanningHyperLink) => action('addDoneHyperlink', { link }),
  addShare: (shareLink: PlanningShare) => action('addDoneShare', { shareLink }),
  setCurrentFeedback: (actionType: Kind, feedback?: QuestionPathFeedback) =>
    action('currentFeedback', { actionType, feedback }),
  setSelectedDocType: (docType?: SelectedDocType, docSessionId?: string, actionType?: ActionType) =>
    action('setSelectedDocType', { docType, docSessionId, actionType }),
  setSearchButton: (isSearchButton: boolean) => action('setSearchButton', { isSearchButton }),
  updateFocusedAlphanumericId: (id?: number) => action('focusedAlphanumericId', { id }),
  setOdometer: (value: boolean) => action('setOdometer', { value }),
  startQp: (odoMeter: number | undefined, startQp: boolean) => action('startQp', { odoMeter, startQp }),

  setIsEntryLoading: (isLoading: boolean) => action('setIsEntryLoading', isLoading),
  persistDocument: (page: ScannedPage) => action('getDocument', page),
  deleteDocument: (index: number) => action('deleteDocument', index),
  deletePicture: (index: number) => action('deletePicture', index),
  updateSearchText: (text?: string) => action('updateSearchText', text),
  setSpecialPalletVisible: (isVisible: boolean) => action('setSpecialPalletVisible', isVisible),
  setPalletEntryVisible: (isVisible: boolean) => action('setPalletEntryVisible', isVisible),
  /** One key with its percentage. */
  setHyperlinkDocumentProgress: (progress: Record<string, number>) =>
    action('setHyperlinkDocumentProgress', progress),
  setCurrentFeedbackIndex: (index: number) => action('currentFeedbackIndex', index),
  /** Without a list, also forgets the images and links that were added for the earlier answers. */
  setPreviousFeedbacks: (feedbacks?: QuestionPathFeedback[]) => action('previousFeedbacks', feedbacks),
  setProcessing: (isProcessing: boolean) => action('setProcessing', isProcessing),

  deleteAllDocuments: () => action('deleteAlldocuments'),
  clearAllProducts: () => action('clearAllProducts', { products: [] }),
  setResetQuestionPath: () => action('setResetQuestionPath', {}),
  /** For the slice of scanned products. */
  addScanData: (barcode: string, options: ScanOptions, manualScan?: boolean | string) => ({
    type: 'QP_SCAN_BARCODE' as const,
    payload: { barcode, ...options, manualScan },
  }),
};
