import { AnswerHandlerImpl, type BufferProvider, type TextProvider } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppDispatch } from '../../core/store/AppStore';
import type { PlanningConfigQueries } from '../../planning/data/PlanningConfigQueries';
import type { PlanningQueries } from '../../planning/data/PlanningQueries';
import type { PlanningStatusWriter } from '../../planning/data/PlanningStatusWriter';
import type { PlanningContextProvider } from '../module/PlanningContextProvider';
import type { QuestionPathFeedbackProvider } from '../module/QuestionPathFeedbackProvider';
import type { TrailerService } from '../TrailerService';

/** Does what an answer means for the planning, the trailer and the messages too. */
export class AnswerHandlerExtended extends AnswerHandlerImpl {
  protected planningContextProvider?: PlanningContextProvider;

  constructor(
    bufferProvider: BufferProvider,
    textProvider: TextProvider,
    readonly planningProvider?: PlanningQueries,
    readonly planningConfigProvider?: PlanningConfigQueries,
    readonly planningStatusProvider?: PlanningStatusWriter,
    readonly trailerModule?: TrailerService,
    readonly questionPathFeedbackProvider?: QuestionPathFeedbackProvider,
    readonly dispatch?: AppDispatch,
  ) {
    super(bufferProvider, textProvider);
  }

  setPlanningContextProvider(provider: PlanningContextProvider): void {
    this.planningContextProvider = provider;
  }

  async visitCopyBufferToPlanningEntryAsync(): Promise<void> {
    notBuilt('visitCopyBufferToPlanningEntryAsync');
  }

  async visitCopyPlanningToBufferEntryAsync(): Promise<void> {
    notBuilt('visitCopyPlanningToBufferEntryAsync');
  }

  async visitCopySystemToBufferEntryAsync(): Promise<void> {
    notBuilt('visitCopySystemToBufferEntryAsync');
  }

  async visitFinishPlanningEntryAsync(): Promise<void> {
    notBuilt('visitFinishPlanningEntryAsync');
  }

  async visitLoadTableContentsEntryAsync(): Promise<void> {
    notBuilt('visitLoadTableContentsEntryAsync');
  }

  async visitShowTableContentsEntryAsync(): Promise<void> {
    notBuilt('visitShowTableContentsEntryAsync');
  }

  async visitTrailerConnectEntryAsync(): Promise<void> {
    notBuilt('visitTrailerConnectEntryAsync');
  }

  async visitTrailerDisconnectEntryAsync(): Promise<void> {
    notBuilt('visitTrailerDisconnectEntryAsync');
  }
}
