import {
  ActionType,
  type BufferProvider,
  type ExtraInfoFormDataItem,
  type FormDataItem,
  type FormFeatureType,
  type PlanningContextProxy,
  ProblemFormDataItem,
  QuestionPathBuffers,
  QuestionPathCompleted,
  type QuestionPathFeedbackObserver,
  type QuestionPathForm,
  QuestionPathFormBuilder,
  type QuestionPathFormFeedback,
  QuestionPathFormFeedbackTracker,
  type QuestionPathForms,
  type QuestionPathImpl,
  QuestionPathTraverser,
  QuestionPathType,
  setUniqueIdSource,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { driverPlatform } from '@/core/store/driverPlatform';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { InstructionSetStore } from '@/instructionset/InstructionSetStore';
import { planningDataService } from '@/planningstore/planningDataService';
import { getUniqueId } from '@/platform/crypto/uniqueId';
import { trailerModule } from '@/vehiclelink/trailerModule';
import { AnswerHandlerExtended } from '../answers/AnswerHandlerExtended';
import { AutomaticAnswerProviderExtended } from '../answers/AutomaticAnswerProviderExtended';
import { QuestionPathFeedbackObserverImpl } from '../reports/QuestionPathFeedbackObserverImpl';
import { QuestionPathFeedbackObserverImplV2 } from '../reports/QuestionPathFeedbackObserverImplV2';
import { QuestionPathFormFeedbackObserverImpl } from '../reports/QuestionPathFormFeedbackObserverImpl';
import type { ActionState } from '../state/QuestionPathState';
import { getActionTypeName, getRun, getStandingAnswers } from '../state/QuestionPathState';
import { questionPathAction } from '../state/questionPathAction';
import { BufferProviderImpl, PlanningDataProviderImpl, TextProviderImpl } from './engineProviders';
import { QuestionPathBufferObserverImpl } from './QuestionPathBufferObserverImpl';
import { QuestionPathFeedbackProvider } from './QuestionPathFeedbackProvider';
import { QuestionPathProviderImpl } from './QuestionPathProviderImpl';
import { recordFormData } from './recordFormData';
import { setRunningForms } from './runningForms';
import { getPassedQuestions, takeBackForms, takeBackImages } from './takeBack';

setUniqueIdSource(getUniqueId);

interface TraverserRecord {
  traverser: QuestionPathTraverser;
  feedbackObserver: QuestionPathFeedbackObserver;
}

/** The parts that the paths of both kinds share until `stop`. */
interface SharedParts {
  questionPathBuffers: QuestionPathBuffers;
  /** The vehicle of the buffers. */
  buffersOf?: string;
  questionPathBufferObserver: QuestionPathBufferObserverImpl;
  bufferProvider: BufferProvider;
  planningDataProvider: PlanningDataProviderImpl;
  questionPathProvider: QuestionPathProviderImpl;
}

/**
 * Holds the running question paths, one for each kind of action, with the forms of the running activity. After a
 * restart it builds them again from the state.
 */
class QuestionPathHostModule {
  private readonly traversers = new Map<ActionType, TraverserRecord>();
  /** Traversers that are being built. */
  private readonly building = new Map<ActionType, Promise<unknown>>();
  /** A traverser whose building began before a stop belongs to the old instruction set and is not kept. */
  private stopCount = 0;
  private textProvider?: TextProviderImpl;
  private shared?: SharedParts;
  private forms?: QuestionPathForms;
  private formsQpId?: number;
  private formsFeedbackTracker?: QuestionPathFormFeedbackTracker;
  private formsFeedbackObserver?: QuestionPathFormFeedbackObserverImpl;

  constructor() {
    this.start();
  }

  getBufferProvider(): BufferProvider | undefined {
    return this.shared?.bufferProvider;
  }

  getTextProvider(): TextProviderImpl | undefined {
    return this.textProvider;
  }

  start(): void {
    this.textProvider = new TextProviderImpl();
  }

  /** Drops everything that was read from the stored instruction set. No path is completed and nothing is sent. */
  stop(): void {
    this.stopCount += 1;
    this.building.clear();
    this.cleanTraverser(ActionType.Activity);
    this.cleanTraverser(ActionType.Registration);
    this.shared?.questionPathBuffers.removeObserver(this.shared.questionPathBufferObserver);
    this.shared = undefined;
    this.textProvider = undefined;
  }

  /** Forgets the running path, which the caller has to complete. */
  cleanTraverser(actionType: ActionType): void {
    const record = this.traversers.get(actionType);
    record?.traverser.removeObserver(record.feedbackObserver);
    this.traversers.delete(actionType);
    if (actionType === ActionType.Activity) this.clearQpForms();
  }

  /** The running path of the kind; a new one when there is none yet or when `isNewQp` asks for it. */
  async getTraverser(
    actionType: ActionType,
    dispatch: AppDispatch,
    getState: () => RootState,
    isNewQp = false,
    qpId?: number,
    db?: InstructionSetStore,
    planningContext?: PlanningContextProxy,
  ): Promise<QuestionPathTraverser | undefined> {
    for (;;) {
      const running = this.traversers.get(actionType)?.traverser;
      if (!db || (running && !isNewQp)) return running;
      const other = this.building.get(actionType);
      if (!other) break;
      await other;
    }
    const traverser = this.buildTraverser(actionType, dispatch, getState, isNewQp, qpId, db, planningContext);
    const end = traverser
      .catch(() => undefined)
      .then(() => {
        if (this.building.get(actionType) === end) this.building.delete(actionType);
      });
    this.building.set(actionType, end);
    return traverser;
  }

  /** Restores the answers in the state. A new path has none there. */
  async restoreTraverser(
    traverser: QuestionPathTraverser,
    { feedbacks, proposals, completeOperations }: ActionState,
    qpId: number | undefined,
  ): Promise<void> {
    if (qpId !== undefined && feedbacks.length + proposals.length > 0) {
      const standing = getStandingAnswers(feedbacks, proposals);
      await traverser.restoreAsync(standing, [...proposals], [...completeOperations]);
    } else {
      logger.info(LogFeatures.QUESTIONPATH, 'QuestionPathModule | restoreTraverser - no active path');
    }
  }

  async loadQpForms(qpId: number, db: InstructionSetStore): Promise<QuestionPathForms | undefined> {
    if (this.forms && this.formsQpId === qpId) return this.forms;
    this.clearQpForms();
    const { stopCount } = this;
    try {
      const landingPage = await db.getQuestionPathById(qpId, QuestionPathType.PlyxLandingPage);
      if (!landingPage) {
        logger.warn(
          LogFeatures.QUESTIONPATH,
          `QuestionPathModule | loadQpForms(qpId: ${qpId}) - no QP found.`,
        );
        return undefined;
      }
      const subPaths = await new QuestionPathProviderImpl(db).readAheadFor(landingPage);
      const forms = await new QuestionPathFormBuilder(subPaths).buildAsync(landingPage);
      if (stopCount !== this.stopCount) return undefined;
      this.forms = forms;
      this.formsQpId = qpId;
      setRunningForms(forms);
      return forms;
    } catch (error) {
      logger.error(
        LogFeatures.QUESTIONPATH,
        `QuestionPathModule | loadQpForms(qpId: ${qpId}) - failed with error: `,
        error,
      );
      return undefined;
    }
  }

  clearQpForms(): void {
    this.forms = undefined;
    this.formsQpId = undefined;
    setRunningForms(undefined);
    if (this.formsFeedbackObserver) this.formsFeedbackTracker?.removeObserver(this.formsFeedbackObserver);
    this.formsFeedbackTracker = undefined;
    this.formsFeedbackObserver = undefined;
  }

  getForm(formFeatureType: FormFeatureType): QuestionPathForm | undefined {
    return this.forms?.getForm(formFeatureType);
  }

  loadQpFormFeedbackTracker(
    questionPath: QuestionPathImpl,
    getState: () => RootState,
    restore: boolean,
  ): void {
    const tracker = new QuestionPathFormFeedbackTracker(questionPath);
    const observer = new QuestionPathFormFeedbackObserverImpl(getState);
    const feedbacks = getState().questionPath.forms?.feedbacks;
    if (restore && feedbacks) tracker.restore(feedbacks);
    tracker.registerObserver(observer);
    this.formsFeedbackTracker = tracker;
    this.formsFeedbackObserver = observer;
  }

  /** Records an answer to a form. Gives all records of the running activity. */
  async setFormFeedback(form: QuestionPathForm, formData: FormDataItem): Promise<QuestionPathFormFeedback[]> {
    const tracker = this.formsFeedbackTracker;
    if (!tracker) return [];
    await recordFormData(tracker, form, formData);
    return tracker.getFeedbackArray();
  }

  /** Takes the driver's answer back. Gives all records of the running activity. */
  async removeFormFeedback(
    formData: ProblemFormDataItem | ExtraInfoFormDataItem,
  ): Promise<QuestionPathFormFeedback[]> {
    const tracker = this.formsFeedbackTracker;
    if (!tracker || !formData.planningContext) return tracker?.getFeedbackArray() ?? [];
    const { planningContext, timestamp } = formData;
    if (formData instanceof ProblemFormDataItem) {
      await tracker.removeProblemDataAsync(formData, planningContext, timestamp);
    } else {
      await tracker.removeExtraInfoDataAsync(formData, planningContext, timestamp);
    }
    return tracker.getFeedbackArray();
  }

  private async buildTraverser(
    actionType: ActionType,
    dispatch: AppDispatch,
    getState: () => RootState,
    isNewQp: boolean,
    givenQpId: number | undefined,
    db: InstructionSetStore,
    planningContext: PlanningContextProxy | undefined,
  ): Promise<QuestionPathTraverser | undefined> {
    const { stopCount } = this;
    const actionState = getState().questionPath[getActionTypeName(actionType)];
    const qpId =
      givenQpId ?? actionState.currentAction?.questionPathId ?? actionState.feedbacks[0]?.questionPath.id;
    const questionPath =
      qpId === undefined ? undefined : await db.getQuestionPathById(qpId, QuestionPathType.PlyxQuestionPath);
    if (qpId === undefined || !questionPath) {
      logger.error(
        LogFeatures.QUESTIONPATH,
        `QuestionPathModule | getTraverser(type: ${actionType}, isNewQp: ${isNewQp}, qpId: ${qpId}) failed - QP not found.`,
      );
      return undefined;
    }
    if (stopCount !== this.stopCount) return undefined;
    this.shared ??= createSharedParts(dispatch, getState, db);
    // The driver may have taken another vehicle since the last path.
    if (this.shared.buffersOf !== getState().questionPath.buffersOf) readBuffers(this.shared, getState);
    const { traverser, feedbackObserver } = this.createTraverser(
      actionType,
      dispatch,
      getState,
      questionPath,
      planningContext ?? (isNewQp ? undefined : actionState.rootPlanningContext),
      this.shared,
    );
    // Before the path: restoring it answers entries that need no driver, and those can depend on the forms.
    if (actionType === ActionType.Activity) await this.loadQpForms(qpId, db);
    await this.restoreTraverser(traverser, actionState, qpId);
    if (stopCount !== this.stopCount) return undefined;
    this.traversers.set(actionType, { traverser, feedbackObserver });
    if (actionType === ActionType.Activity) {
      this.loadQpFormFeedbackTracker(questionPath, getState, !isNewQp);
      // Shares the restored records with the state, because the tracker goes on changing them.
      const feedbacks = isNewQp ? [] : (this.formsFeedbackTracker?.getFeedbackArray() ?? []);
      if (feedbacks.length > 0) dispatch(questionPathAction('setQpFormFeedback', { feedbacks }));
    }
    return traverser;
  }

  private createTraverser(
    actionType: ActionType,
    dispatch: AppDispatch,
    getState: () => RootState,
    questionPath: QuestionPathImpl,
    planningContext: PlanningContextProxy | undefined,
    { bufferProvider, questionPathProvider, planningDataProvider }: SharedParts,
  ): TraverserRecord {
    const textProvider = this.textProvider ?? new TextProviderImpl();
    const planningProvider = planningDataService.getPlanningProvider();
    const planningConfigProvider = planningDataService.getPlanningConfigProvider();
    const planningStatusProvider = planningDataService.getPlanningStatusProvider();
    const feedbackProvider = new QuestionPathFeedbackProvider(actionType, dispatch, getState);
    const automaticAnswerProvider = new AutomaticAnswerProviderExtended(
      bufferProvider,
      textProvider,
      planningProvider,
      planningConfigProvider,
      trailerModule,
      feedbackProvider,
      dispatch,
    );
    const answerHandler = new AnswerHandlerExtended(
      bufferProvider,
      textProvider,
      planningProvider,
      planningConfigProvider,
      planningStatusProvider,
      trailerModule,
      feedbackProvider,
    );
    const traverser = new QuestionPathTraverser(
      questionPath,
      planningContext,
      automaticAnswerProvider,
      answerHandler,
      questionPathProvider,
      planningDataProvider,
    );
    answerHandler.setPlanningContextProvider(traverser);
    automaticAnswerProvider.setPlanningContextProvider(traverser);

    const Observer =
      driverPlatform(getState()) === 'fleet'
        ? QuestionPathFeedbackObserverImplV2
        : QuestionPathFeedbackObserverImpl;
    const feedbackObserver = new Observer(
      actionType,
      dispatch,
      getState,
      planningProvider,
      planningStatusProvider,
    );
    // At the end of the path, answers are taken back first: the report of `feedbackObserver` closes the path for the
    // office.
    const observer: QuestionPathFeedbackObserver = {
      receiveNotificationAsync: async (notification) => {
        if (notification instanceof QuestionPathCompleted) {
          const place = this.traversers.get(ActionType.Activity)?.traverser.getPlanningContext();
          const questions = getPassedQuestions(traverser, notification.reason, actionType, place);
          const run = getRun(getState().questionPath, actionType);
          if (questions) {
            await takeBackForms(run, questions, this.formsFeedbackTracker, this.forms, dispatch);
            await takeBackImages(run, questions, dispatch, getState);
          }
        }
        await feedbackObserver.receiveNotificationAsync(notification);
      },
    };
    traverser.registerObserver(observer);
    return { traverser, feedbackObserver: observer };
  }
}

function createSharedParts(
  dispatch: AppDispatch,
  getState: () => RootState,
  db: InstructionSetStore,
): SharedParts {
  const questionPathBuffers = new QuestionPathBuffers();
  const questionPathBufferObserver = new QuestionPathBufferObserverImpl(dispatch);
  questionPathBuffers.registerObserver(questionPathBufferObserver);
  const parts: SharedParts = {
    questionPathBuffers,
    questionPathBufferObserver,
    bufferProvider: new BufferProviderImpl(questionPathBuffers),
    planningDataProvider: new PlanningDataProviderImpl(planningDataService.getPlanningProvider()),
    questionPathProvider: new QuestionPathProviderImpl(db),
  };
  readBuffers(parts, getState);
  return parts;
}

function readBuffers(parts: SharedParts, getState: () => RootState): void {
  const { buffersOf, intBuffers, doubleBuffers, stringBuffers } = getState().questionPath;
  parts.questionPathBuffers.populate(intBuffers, doubleBuffers, stringBuffers);
  parts.buffersOf = buffersOf;
}

export const QuestionPathModule = new QuestionPathHostModule();
