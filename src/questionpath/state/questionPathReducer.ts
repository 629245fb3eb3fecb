import type { QuestionPathFeedback } from 'questionpath';
import { BufferType } from 'questionpath/enumerations/instructionSetFormat';
import type { UnknownAction } from 'redux';
import { questionPathLoadingStates as loadingStates } from '@/core/constants/questionPathLoadingStates';
import { type AuthAction, auth0ActionTypes } from '@/signin/state/authActions';
import { type linkVehicleActions, linkVehicleActionTypes } from '@/vehiclelink/state/linkVehicleActions';
import { createActionState, createFormsState, createInitialState, initialState } from './initialState';
import type {
  ActionState,
  AttachedImage,
  FormsState,
  QuestionPathState,
  ScannedPage,
} from './QuestionPathState';
import { getActionTypeName, getImageNames, isLookingBack, QuestionPathTabIndex } from './QuestionPathState';
import type { QuestionPathAction, QuestionPathPayloads } from './questionPathAction';
import { questionPathActionTypes as types } from './questionPathAction';

export type { QuestionPathState } from './QuestionPathState';

type HeardAction =
  | QuestionPathAction
  | Extract<AuthAction, { type: 'LOGOUT' | 'LINK_VEHICLE' | 'UNLINK_VEHICLE' }>
  | ReturnType<typeof linkVehicleActions.updateVehicleData>;

export function questionPathReducer(
  state: QuestionPathState | undefined = initialState,
  unknownAction: UnknownAction,
): QuestionPathState {
  const action = unknownAction as HeardAction;
  switch (action.type) {
    case types.clearAllData:
      return { ...withoutPaths(state), loadingState: loadingStates.loading };
    case types.setResetQuestionPath:
      return withoutPaths(state);
    case auth0ActionTypes.linkVehicle:
      return withVehicle(state, action.payload.id);
    case linkVehicleActionTypes.setVehicleData: {
      const { selectedVehicle } = action.payload;
      // A workflow that is under way goes on in the other vehicle and keeps its buffers.
      const isBusy = Boolean(state.activities.currentAction ?? state.registrations.currentAction);
      return selectedVehicle ? withVehicle(state, selectedVehicle.assetId, isBusy) : state;
    }
    case auth0ActionTypes.logout:
      // A session can also end without the driver, who then leaves his workflows open.
      return withoutVehicle({
        ...state,
        activities: { ...state.activities, ...nothingBegun },
        registrations: { ...state.registrations, ...nothingBegun },
        signatureImage: {},
      });
    case auth0ActionTypes.unlinkVehicle:
      return withoutVehicle(state);
    case types.setDbLoadingState:
      return withDbLoadingState(state, action.payload);
    case types.setQpLoadingState: {
      const {
        state: loadingState,
        action: started,
        startTime,
        planningContext,
        odoMeter,
        imagesOfRun,
      } = action.payload;
      if (loadingState !== loadingStates.qpLoading) {
        return changeActionState(state, action.payload, { loadingState });
      }
      return changeActionState({ ...state, owedActionId: undefined }, action.payload, {
        loadingState,
        currentAction: started?.clone([]),
        currentActionTime: startTime,
        startOdoMeter: odoMeter,
        rootPlanningContext: planningContext,
        imagesOfRun,
      });
    }
    case types.setNextQuestion: {
      const { nextQuestion, currentFeedback } = action.payload;
      const changed = changeActionState(state, action.payload, {
        loadingState: loadingStates.qpReady,
        currentQuestion: nextQuestion,
        ...(currentFeedback && { currentFeedback }),
      });
      const activeTabIndex = nextQuestion ? QuestionPathTabIndex.Questions : QuestionPathTabIndex.Overview;
      return { ...changed, activeTabIndex };
    }
    case types.answerQuestion: {
      const { nextQuestion, feedbacks, proposals, completeOperations, selectedPlanningIds, currentFeedback } =
        action.payload;
      const changed = changeActionState(state, action.payload, {
        ...withAnswers(feedbacks),
        currentFeedback,
        proposals: proposals ?? [],
        selectedPlanningIds: selectedPlanningIds ?? [],
        completeOperations: completeOperations ?? [],
        currentQuestion: nextQuestion,
      });
      return nextQuestion ? changed : { ...changed, activeTabIndex: QuestionPathTabIndex.Overview };
    }
    case types.finishedQp:
    case types.canceledQp:
      return withFinishedPath(state, action.payload);
    case types.editQuestion: {
      const { question, feedback, selectedPlanningIds } = action.payload;
      const changed = changeActionState(state, action.payload, {
        currentQuestion: question,
        currentFeedback: feedback,
        selectedPlanningIds: selectedPlanningIds ?? [],
      });
      return { ...changed, activeTabIndex: QuestionPathTabIndex.Questions };
    }
    case types.setBuffer:
      return withBuffer(state, action.payload);
    case types.clearBuffer: {
      const { bufferType, index } = action.payload;
      return changeBuffers(state, bufferType, (buffers) => buffers.delete(index));
    }
    case types.setLtcRefs: {
      const { entryId, planningIds } = action.payload;
      const { ltcRefs } = getActionState(state, action.payload);
      return changeActionState(state, action.payload, {
        ltcRefs: new Map(ltcRefs).set(entryId, planningIds),
      });
    }
    case types.clearLtcRefs:
      return changeActionState(state, action.payload, { ltcRefs: new Map() });
    case types.setStatusBefore: {
      const { planningId, status } = action.payload;
      const { statusesBefore } = getActionState(state, action.payload);
      return changeActionState(state, action.payload, {
        statusesBefore: { ...statusesBefore, [planningId]: status },
      });
    }
    case types.setUserEditingQuestion: {
      const { isUserEditingQuestion } = action.payload;
      const changed = changeActionState(state, action.payload, { isUserEditingQuestion });
      return { ...changed, entryError: isUserEditingQuestion && state.entryError };
    }
    case types.setLastQuestion:
      return changeActionState(state, action.payload, { lastQuestion: action.payload.question });
    case types.setLastAnswer:
      return changeActionState(state, action.payload, { lastAnswer: action.payload.answer });
    case types.setQpPlanningContext:
    case types.setPlanningContext:
      return changeActionState(state, action.payload, { planningContext: action.payload.planningContext });

    case types.setFeedback:
    case types.currentFeedback:
      return changeActionState(state, action.payload, { currentFeedback: action.payload.feedback });
    case types.setFeedbacks:
      return changeActionState(state, action.payload, withAnswers(action.payload.feedbacks));
    case types.updateFeedback: {
      const { feedback } = action.payload;
      const { feedbacks } = getActionState(state, action.payload);
      const previous = feedbacks.find(({ feedbackId }) => feedbackId === feedback.feedbackId);
      return changeActionState(state, action.payload, {
        currentFeedback: feedback,
        feedbacks: feedbacks.map((other) => (other === previous ? feedback : other)),
      });
    }
    case types.changeAnswer: {
      const { feedback } = action.payload;
      const { feedbacks, proposals } = getActionState(state, action.payload);
      const change = (others: QuestionPathFeedback[]) =>
        others.map((other) => (other.feedbackId === feedback.feedbackId ? feedback : other));
      return changeActionState(state, action.payload, {
        feedbacks: change(feedbacks),
        proposals: change(proposals),
      });
    }
    case types.currentFeedbackIndex:
      return { ...state, currentFeedbackIndex: action.payload };
    case types.previousFeedbacks:
      if (action.payload) return { ...state, previousFeedbacks: action.payload };
      return {
        ...state,
        previousFeedbacks: [],
        shares: { ...state.shares, done: [] },
        hyperlinks: { ...state.hyperlinks, done: [] },
        stcPlanningItems: [],
      };

    case types.setQpFormAction: {
      const { action: currentAction, actionTime: currentActionTime, planningContext } = action.payload;
      return changeForms(state, { currentAction, currentActionTime, planningContext });
    }
    case types.setQpForm: {
      const { form: currentForm, planningContext } = action.payload;
      return changeForms(state, { currentForm, planningContext });
    }
    case types.setQpFormAnswer:
      return changeForms(state, { currentAnswer: action.payload.currentAnswer });
    case types.setQpFormFeedback:
      return changeForms(state, { feedbacks: action.payload.feedbacks });

    case types.capturePicture: {
      const { images, cleanData } = action.payload;
      const attachedImages = cleanData ? [...images] : [...state.attachedImages, ...images];
      return { ...state, attachedImages };
    }
    case types.deletePicture:
      return {
        ...state,
        attachedImages: withoutImage(state, state.attachedImages, action.payload),
      };
    case types.deleteAllPictures:
      return { ...state, attachedImages: [] };
    case types.updateSetPictureEntryLevel:
      return { ...state, setPicturesLevel: action.payload };
    case types.getDocument: {
      const { selectedDocType: docType } = state[getActionTypeName(state.qpDetails.actionType)];
      return { ...state, scannedPages: [...state.scannedPages, { docType, ...action.payload }] };
    }
    case types.deleteDocument:
      return {
        ...state,
        scannedPages: withoutImage(state, state.scannedPages, action.payload),
      };
    case types.deleteAlldocuments:
      return { ...state, scannedPages: [] };
    case types.settleRemovedImages: {
      const { isAnswered } = action.payload;
      return {
        ...state,
        attachedImages: settleRemoved(state.attachedImages, isAnswered),
        scannedPages: settleRemoved(state.scannedPages, isAnswered),
      };
    }
    case types.setSignatureImage: {
      const { image, uid, comment } = action.payload ?? {};
      return { ...state, signatureImage: { image, uid, comment } };
    }
    case types.setSentImages: {
      const { uid, sent } = action.payload;
      const { [uid]: _before, ...others } = state.sentImages;
      return { ...state, sentImages: sent.names.length > 0 ? { ...others, [uid]: sent } : others };
    }
    case types.setHyperlinkDocumentProgress: {
      const [first, ...others] = Object.entries(action.payload);
      if (!first) return state;
      const [key, percentage] = first;
      const progress = others.length > 0 ? 0 : percentage;
      return {
        ...state,
        hyperlinkDocumentProgress: { ...state.hyperlinkDocumentProgress, [key]: progress },
      };
    }
    case types.addInProgressHyperlink: {
      const inProgress = [...state.hyperlinks.inProgress, action.payload.link];
      return { ...state, hyperlinks: { ...state.hyperlinks, inProgress } };
    }
    case types.addDoneHyperlink: {
      const { link } = action.payload;
      const { inProgress, done } = state.hyperlinks;
      const index = inProgress.findIndex(({ label }) => label === link.label);
      return {
        ...state,
        hyperlinks: {
          ...state.hyperlinks,
          inProgress: withoutIndex(inProgress, index),
          done: [...done, link],
        },
      };
    }
    case types.addDoneShare: {
      const done = [...state.shares.done, action.payload.shareLink];
      return { ...state, shares: { ...state.shares, done } };
    }
    case types.addAllHyperlinks:
      return { ...state, hyperlinks: { ...state.hyperlinks, all: action.payload.hyperlinks } };
    case types.addAllShares:
      return { ...state, shares: { ...state.shares, all: action.payload.shares } };

    case types.updateTabNavigationIndex:
      return { ...state, activeTabIndex: action.payload.index };
    case types.setNextActionId:
      return { ...state, nextActionId: action.payload.actionId, owedActionId: action.payload.actionId };
    case types.setNextView:
      return { ...state, nextViewId: action.payload.viewId };
    case types.showWhatHappensPopup:
      return { ...state, showWhatHappensPopup: action.payload.show };
    case types.showIncompleteWorkflowPopup:
      return { ...state, showIncompleteWorkflowPopup: action.payload.show };
    case types.setQpDetails: {
      const changed = { ...state, qpDetails: action.payload };
      // What is filled into a form belongs to the question on screen, and not to that of the other workflow.
      const isOther = action.payload.actionType !== state.qpDetails.actionType;
      return isOther ? changeForms(changed, { currentAnswer: undefined }) : changed;
    }
    case types.setPauseTripAction: {
      const { pauseTripActionId: id, pauseTripActionType: type } = action.payload;
      return { ...state, pauseTripAction: { id, type } };
    }
    case types.setQPCameraVisible:
      return { ...state, isQPCameraVisible: action.payload.isQPCameraVisible };
    case types.setQPCameraTimeOut:
      return { ...state, isQPCameraTimeOut: action.payload.isQPCameraTimeOut };
    case types.showDocumentType:
      return { ...state, isDocumentType: action.payload.isDocumentType };
    case types.setSearchBarVisible:
      return { ...state, isSearchBarVisible: action.payload.isSearchBarVisible };
    case types.allowBack:
      return { ...state, allowBack: action.payload.allowBack, title: action.payload.title };
    case types.updateSearchText:
      return { ...state, searchText: action.payload };
    case types.setSelectedDocType: {
      const { docType, docSessionId, actionType = state.qpDetails.actionType } = action.payload;
      const scannedPages = state.scannedPages.map((page) =>
        page.docSessionId === (docSessionId ?? page.docSessionId) ? { ...page, docType } : page,
      );
      const kind = getActionTypeName(actionType);
      return { ...state, scannedPages, [kind]: { ...state[kind], selectedDocType: docType } };
    }
    case types.setSearchButton:
      return { ...state, isSearchButton: action.payload.isSearchButton };
    case types.setOdometer:
      return { ...state, showOdometer: action.payload.value };
    case types.startQp:
      return { ...state, odoMeterValue: action.payload.odoMeter, startQp: action.payload.startQp };
    case types.clearAllProducts:
      return { ...state, productsByLevel: action.payload.products };
    case types.focusedAlphanumericId:
      return { ...state, focusedAlphanumericId: action.payload.id };
    case types.setProcessing:
      return { ...state, processing: action.payload };
    case types.setRegistrationId:
      return { ...state, regId: action.payload };
    case types.setJobsByLevel:
      return { ...state, jobsByLevel: action.payload.jobsByLevel };
    case types.setProductsByLevel:
      return { ...state, productsByLevel: action.payload.productsByLevel };
    case types.setEntryError:
      return { ...state, entryError: action.payload.error };
    case types.setNextPressedError:
      return { ...state, nextError: action.payload.error };
    case types.setSpecialPalletVisible:
      return { ...state, specialPalletVisible: action.payload };
    case types.setPalletEntryVisible:
      return { ...state, palletEntryVisible: action.payload };
    case types.loadISManually:
      return { ...state, loadISManually: action.payload };
    case types.addSTCPlanningItems:
      return { ...state, stcPlanningItems: action.payload.planningItems };
    case types.setIsEntryLoading:
      return { ...state, isEntryLoading: action.payload };
    default:
      return state;
  }
}

type OfKind = QuestionPathPayloads['canceledQp'];

const nothingBegun: Pick<ActionState, 'lastQuestion' | 'lastAnswer'> = {
  lastQuestion: undefined,
  lastAnswer: undefined,
};

const withoutVehicle = (state: QuestionPathState): QuestionPathState => ({
  ...state,
  loadingState: loadingStates.waitingForVehicleLinking,
  activities: { ...state.activities, currentAction: undefined },
  owedActionId: undefined,
});

const withoutPaths = ({ buffersOf, earlierImages }: QuestionPathState): QuestionPathState => ({
  ...createInitialState(),
  buffersOf,
  earlierImages,
});

function getActionState(state: QuestionPathState, { actionType }: OfKind): ActionState {
  if (!actionType) throw new Error('Error in getActionState(): actionType cannot be undefined!');
  return state[getActionTypeName(actionType)];
}

function changeActionState(
  state: QuestionPathState,
  kind: OfKind,
  changes: Partial<ActionState>,
): QuestionPathState {
  const actionState = { ...getActionState(state, kind), ...changes };
  return { ...state, [getActionTypeName(kind.actionType)]: actionState };
}

function withAnswers(
  feedbacks: QuestionPathFeedback[] = [],
): Pick<ActionState, 'feedbacks' | 'answeredQuestions'> {
  return { feedbacks, answeredQuestions: feedbacks.map(({ entry }) => entry) };
}

function withDbLoadingState(
  state: QuestionPathState,
  { state: loadingState, activities, registrations }: QuestionPathPayloads['setDbLoadingState'],
): QuestionPathState {
  const changed = {
    ...state,
    loadingState,
    activities: activities ? { ...state.activities, actions: activities } : state.activities,
    registrations: registrations ? { ...state.registrations, actions: registrations } : state.registrations,
  };
  if (loadingState !== loadingStates.actionsReady) return changed;
  return {
    ...changed,
    activities: changed.activities.currentAction
      ? changed.activities
      : { ...changed.activities, loadingState: loadingStates.init },
    registrations: {
      ...changed.registrations,
      loadingState: changed.registrations.currentAction ? loadingStates.qpReady : loadingStates.init,
    },
  };
}

/** More photos than a driver takes in weeks. */
const longestMemory = 1000;

/** With those of the ended path. Work without a place has its start time in the ids, which never come again. */
function rememberImages(
  { earlierImages, sentImages }: QuestionPathState,
  { currentActionTime, imagesOfRun }: ActionState,
): readonly string[] {
  const own = Object.entries(sentImages)
    .filter(([uid, { askedBy }]) => askedBy === Number(currentActionTime) && !uid.includes(`-${imagesOfRun}`))
    .map(([uid]) => uid);
  return own.length > 0 ? [...earlierImages, ...own].slice(-longestMemory) : earlierImages;
}

function withFinishedPath(
  state: QuestionPathState,
  kind: QuestionPathPayloads['finishedQp'],
): QuestionPathState {
  const { answeredQuestions, completeOperations, feedbacks, ltcRefs, statusesBefore } = createActionState();
  const isRegistration = getActionTypeName(kind.actionType) === 'registrations';
  const isBesideActivity = isRegistration && state.activities.currentAction;
  const other = isRegistration ? state.activities : state.registrations;
  return {
    ...changeActionState(state, kind, {
      answeredQuestions,
      completeOperations,
      feedbacks,
      ltcRefs,
      statusesBefore,
      currentQuestion: undefined,
      currentFeedback: undefined,
      ...nothingBegun,
      currentAction: undefined,
      currentActionTime: undefined,
      selectedDocType: undefined,
      loadingState: loadingStates.qpFinished,
    }),
    // The forms belong to the activity, which goes on after a registration.
    forms: isBesideActivity
      ? { ...createFormsState(), ...state.forms, currentForm: undefined, currentAnswer: undefined }
      : createFormsState(),
    ...(other.currentAction
      ? getImagesOf(other, state)
      : { attachedImages: [], scannedPages: [], signatureImage: {} }),
    earlierImages: kind.isDiscarded
      ? state.earlierImages
      : rememberImages(state, getActionState(state, kind)),
    sentImages: Object.fromEntries(
      Object.entries(state.sentImages).filter(
        ([, { askedBy }]) => askedBy === Number(other.currentActionTime),
      ),
    ),
  };
}

/** The images of the other path, including those of its unconfirmed answer. They may show a load that has left. */
function getImagesOf(
  { feedbacks, proposals, lastAnswer }: ActionState,
  { attachedImages, scannedPages }: QuestionPathState,
): Pick<QuestionPathState, 'attachedImages' | 'scannedPages'> {
  const answers = [...feedbacks, ...proposals].map(({ entryData }) => entryData);
  const names = getImageNames([...answers, lastAnswer]);
  return {
    attachedImages: attachedImages.filter(({ attachment }) => names.has(attachment.id)),
    scannedPages: scannedPages.filter(({ docSessionId }) => names.has(docSessionId)),
  };
}

function withBuffer(
  state: QuestionPathState,
  { bufferType, index, value }: QuestionPathPayloads['setBuffer'],
): QuestionPathState {
  const isWhole = bufferType === BufferType.Double && /^-?\d+$/.test(String(value));
  const stored = isWhole ? `${value}.0` : value;
  return changeBuffers(state, bufferType, (buffers) => buffers.set(index, stored));
}

function withVehicle(state: QuestionPathState, id: string | number, keepsBuffers = false): QuestionPathState {
  const buffersOf = String(id);
  if (state.buffersOf === buffersOf) return state;
  // An older build did not save the vehicle. It is most likely the same one.
  const isKept = keepsBuffers || state.buffersOf === undefined;
  const { intBuffers, doubleBuffers, stringBuffers } = isKept ? state : createInitialState();
  return { ...state, buffersOf, intBuffers, doubleBuffers, stringBuffers };
}

const bufferFields = {
  [BufferType.Int]: 'intBuffers',
  [BufferType.Double]: 'doubleBuffers',
  [BufferType.String]: 'stringBuffers',
} as const;

function changeBuffers(
  state: QuestionPathState,
  bufferType: BufferType,
  change: (buffers: Map<number, number | string>) => void,
): QuestionPathState {
  const field = bufferFields[bufferType];
  if (!field) return state;
  const buffers = new Map<number, number | string>(state[field]);
  change(buffers);
  return { ...state, [field]: buffers };
}

/** A state that an older build has saved may have no forms. */
function changeForms(state: QuestionPathState, changes: Partial<FormsState>): QuestionPathState {
  return { ...state, forms: { ...createFormsState(), ...state.forms, ...changes } };
}

function withoutIndex<Item>(items: Item[], index: number): Item[] {
  return items.filter((_, position) => position !== index);
}

function withoutImage<Image extends AttachedImage | ScannedPage>(
  state: QuestionPathState,
  images: Image[],
  index: number,
): Image[] {
  return isLookingBack(state[getActionTypeName(state.qpDetails.actionType)])
    ? images.map((image, position) => (position === index ? { ...image, isRemoved: true } : image))
    : withoutIndex(images, index);
}

const settleRemoved = <Image extends AttachedImage | ScannedPage>(
  images: readonly Image[],
  isAnswered: boolean,
): Image[] =>
  images.flatMap((image) => {
    if (!image.isRemoved) return image;
    return isAnswered ? [] : { ...image, isRemoved: undefined };
  });
