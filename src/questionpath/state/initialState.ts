import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { ActionState, FormsState, QuestionPathState } from './QuestionPathState';
import { QuestionPathTabIndex } from './QuestionPathState';

export const createActionState = (): ActionState => ({
  loadingState: questionPathLoadingStates.init,
  actions: [],
  answeredQuestions: [],
  feedbacks: [],
  proposals: [],
  selectedPlanningIds: [],
  completeOperations: [],
  isUserEditingQuestion: false,
  ltcRefs: new Map(),
  statusesBefore: {},
});

export const createFormsState = (): FormsState => ({ feedbacks: [] });

/** A function, so that no two states share a list or a map. */
export const createInitialState = (): QuestionPathState => ({
  loadingState: questionPathLoadingStates.init,
  activeTabIndex: QuestionPathTabIndex.Questions,
  showWhatHappensPopup: false,
  showIncompleteWorkflowPopup: false,
  pauseTripAction: { id: 0, type: 0 },
  activities: createActionState(),
  registrations: createActionState(),
  intBuffers: new Map(),
  doubleBuffers: new Map(),
  stringBuffers: new Map(),
  qpDetails: { visible: false },
  scannedPages: [],
  attachedImages: [],
  isQPCameraVisible: false,
  isQPCameraTimeOut: false,
  isDocumentType: false,
  isSearchBarVisible: false,
  allowBack: false,
  signatureImage: {},
  forms: createFormsState(),
  jobsByLevel: [],
  entryError: false,
  nextError: false,
  loadISManually: false,
  productsByLevel: [],
  specialPalletVisible: false,
  palletEntryVisible: false,
  hyperlinkDocumentProgress: {},
  hyperlinks: { all: [], inProgress: [], done: [] },
  shares: { all: [], done: [] },
  stcPlanningItems: [],
  currentFeedbackIndex: -1,
  previousFeedbacks: [],
  isSearchButton: false,
  showOdometer: false,
  startQp: false,
  processing: false,
  sentImages: {},
  earlierImages: [],
  isEntryLoading: false,
});

export const initialState: QuestionPathState = createInitialState();
