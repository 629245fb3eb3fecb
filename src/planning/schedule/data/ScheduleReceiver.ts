import { QuestionPathType } from 'questionpath';
import { BaseReceiver } from '@/core/bff/BaseReceiver';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { staysInQueue } from '@/core/bff/sendFailures';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { toLogText } from '@/core/logging/maskSecrets';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { takeTurns } from '@/core/utils/promises';
import { InstructionSetXmlParser_V2 } from '@/instructionset/arrival/InstructionSetXmlParser_V2';
import { InstructionsetResponseDecoder } from '@/instructionset/arrival/InstructionsetResponseDecoder';
import { getDbHelper } from '@/instructionset/store/getDbHelper';
import { QuestionPathDAL_V2 } from '@/instructionset/store/QuestionPathDAL_V2';
import { scheduleActions } from '../state/scheduleActions';
import { endLoading, isOvertaken, listErrorText, type ScheduleContext } from './ScheduleSender';
import { ScheduleMessageTypes as types, UpdateFeedbackAPIUpdateType } from './scheduleConstants';
import type { ScheduleLeg, ScheduleLegPage } from './scheduleRecords';

const { ACTION, LEG } = UpdateFeedbackAPIUpdateType;

export interface WorkflowDefinition {
  id: string;
  versionId: number;
  deviceXmlQuestionPathId: number;
  /** Its instruction set, a zlib stream in base64. */
  deviceXml?: string;
}

/** The workflows that have arrived and wait to be read. That takes seconds, in which the pages still miss them. */
export const arrivedWorkflows = new Set<string>();

/** Turns the answers about legs, feedback and workflows into state. */
export class ScheduleReceiver extends BaseReceiver {
  /** Two answers for one workflow would both store it, and then it could never be started. */
  private readonly inTurn = takeTurns();

  constructor() {
    super('ScheduleReceiver', LogFeatures.SCHEDULE);
  }

  getMessageTypes(): readonly string[] {
    return Object.values(types);
  }

  override parseMessage(messageType: string, response: HttpResponse, context?: unknown): void {
    // An answer that comes after the sign-out would be shown to the next driver.
    if (store.getState().auth.driverId) super.parseMessage(messageType, response, context);
  }

  override parseSuccess(messageType: string, response: HttpResponse, context?: unknown): void {
    logger.debug(this.logFeature, `${this.name} | response :`, response);
    try {
      const isAboutTrips =
        messageType === types.getScheduleLegs || messageType === types.setLegForNotification;
      if (isAboutTrips && isOvertaken((context ?? {}) as ScheduleContext)) {
        store.dispatch(scheduleActions.setListDue(true));
        if (messageType === types.getScheduleLegs) endLoading();
        return;
      }
      switch (messageType) {
        case types.getScheduleLegs:
          store.dispatch(scheduleActions.setLegs(response.json as ScheduleLegPage));
          break;
        case types.setLegForNotification: {
          const leg = response.json as ScheduleLeg;
          if (!leg.id) throw new Error('The answer is no leg');
          store.dispatch(scheduleActions.updateLegForNotification(leg));
          break;
        }
        case types.updateTripLegFeedback:
          reportFeedback(LEG, context);
          break;
        case types.updateTripActionFeedback:
          reportFeedback(ACTION, context);
          break;
        case types.getWorkflowById:
          this.handleGetWorkFlowId(response.json as WorkflowDefinition).catch((error) =>
            logger.error(this.logFeature, `${this.name} | workflow not stored: `, failureText(error)),
          );
          break;
        default:
          logger.warn(this.logFeature, `${this.name} | Unknown message type:`, messageType);
      }
    } catch (error) {
      reportError(messageType, context, error instanceof Error ? error.message : undefined);
      const text = `${this.name} | exception while parsing response, exception: `;
      logger.error(this.logFeature, text, failureText(error), 'responseBody: ', toLogText(response));
    }
  }

  override parseError(messageType: string, response: HttpResponse, context?: unknown): void {
    super.parseError(messageType, response, context);
    // A step that goes out again has not failed, and the driver must not take it a second time.
    if (messageType !== types.getScheduleLegs && staysInQueue(response.statusCode)) return;
    try {
      reportError(messageType, context);
    } catch (error) {
      logger.error(this.logFeature, `${this.name} | exception `, String(error));
    }
  }

  /** Rejects when the workflow cannot be read or stored. The pages then ask for it again. */
  handleGetWorkFlowId(workflow: WorkflowDefinition): Promise<void> {
    arrivedWorkflows.add(workflow.id);
    const storing = this.inTurn(async () => {
      const { id, versionId, deviceXmlQuestionPathId: pathId, deviceXml } = workflow;
      const db = await getDbHelper();
      if (!(db instanceof QuestionPathDAL_V2)) throw new Error(`Nobody here has a schedule that needs ${id}`);
      const isStored = await db.hasQuestionPath(pathId, QuestionPathType.PlyxQuestionPath, versionId);
      const text = `${this.name} | workflowResult | decodedIsResult | qps`;
      logger.info(this.logFeature, text, { id, versionId, pathId, isStored });
      if (!isStored) {
        const xml = await InstructionsetResponseDecoder.decodeIs(id, deviceXml);
        const isRead = await new InstructionSetXmlParser_V2(db).parseIsFromString(xml ?? '', pathId);
        if (!isRead) throw new Error(`${id} holds no document`);
      }
      store.dispatch(scheduleActions.setAlreadyFetchedWorkflow(id, pathId, versionId));
      await (isStored ? db.updateWorkflow(id) : db.insertWorkflow(id, versionId, pathId));
    });
    return storing.finally(() => arrivedWorkflows.delete(workflow.id));
  }
}

function reportError(messageType: string, context: unknown, text?: string): void {
  if (messageType === types.getScheduleLegs) {
    store.dispatch(scheduleActions.setErrorMessageLegs(text || listErrorText()));
  } else if (messageType === types.updateTripLegFeedback) {
    const usual = i18n.t(
      'schedule.trip.update.leg.status.api.error',
      'Something went wrong while trying to update the trip status.',
    );
    reportFeedback(LEG, context, text || usual);
  } else if (messageType === types.updateTripActionFeedback) {
    const usual = i18n.t(
      'schedule.trip.update.action.status.api.error',
      'Something went wrong while trying to update the action status.',
    );
    reportFeedback(ACTION, context, text || usual);
  }
}

function reportFeedback(type: UpdateFeedbackAPIUpdateType, context: unknown, error = ''): void {
  const { legId, instanceId, status } = (context ?? {}) as ScheduleContext;
  const subject = legId && status ? { legId, instanceId, status } : undefined;
  const { isLoading, subject: awaited } = store.getState().schedule.updateFeedbackApiState;
  const isOlder =
    isLoading &&
    subject &&
    awaited &&
    (awaited.legId !== legId || awaited.instanceId !== instanceId || awaited.status !== status);
  if (error && subject && (isOlder || !isLoading)) {
    // No page waits for it any more.
    store.dispatch(scheduleActions.setRefusal({ step: subject, text: error }));
  } else if (!isOlder) {
    const outcome = { isLoading: false, error, isSuccess: !error, isUnanswered: false, type, subject };
    store.dispatch(scheduleActions.updateFeedbackApiState(outcome));
  }
}
