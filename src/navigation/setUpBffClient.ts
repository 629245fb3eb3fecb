import { ActivityReceiver } from '@/activities/data/ActivityReceiver';
import { activityMessageTypes } from '@/activities/data/activityMessageTypes';
import { MessagingReceiver, UMReceiver } from '@/chat/traffic/directory';
import type { BaseReceiver } from '@/core/bff/BaseReceiver';
import { BFFClient } from '@/core/bff/BFFClient';
import { ConfigurationReceiver } from '@/core/configuration/data/ConfigurationReceiver';
import { configurationMessageTypes } from '@/core/configuration/data/configurationMessageTypes';
import { PushAccessReceiver } from '@/core/realtime/channel/PushAccessReceiver';
import { pubnubMessageTypes, withSecurityToken } from '@/core/realtime/channel/pubnubSender';
import { persistor, store } from '@/core/store/store';
import { QuestionPathReceiver } from '@/instructionset/arrival/QuestionPathReceiver';
import { MessageReceiver } from '@/messaging/data/MessageReceiver';
import { messagingMessageTypes } from '@/messaging/data/messageServiceSender';
import { planningMessageTypes } from '@/planning/data/PlanningMessage';
import { PlanningReceiver } from '@/planning/data/PlanningReceiver';
import { ScheduleReceiver } from '@/planning/schedule/data/ScheduleReceiver';
import { ScheduleMessageTypes } from '@/planning/schedule/data/scheduleConstants';
import { questionPathMessageTypes } from '@/questionpath/reports/questionPathMessageTypes';
import { ServiceTimesReceiver } from '@/servicetimes/data/ServiceTimesReceiver';
import { EcoReceiver } from '@/servicetimes/eco/data/EcoReceiver';
import { SettingReceiver } from '@/settings/data/SettingReceiver';
import { getAccessToken } from '@/signin/auth0Actions';
import { trailerMessageTypes } from '@/vehiclelink/trailerModule';
import { VehicleLinkReceiver } from '@/vehiclelink/VehicleLinkReceiver';
import { vehicleLinkMessageTypes } from '@/vehiclelink/vehicleLinkMessageTypes';

/**
 * Who takes the backend's answers, in the order in which they get them: activities, eco reporting, schedule,
 * service times, vehicle link, question paths, text messages, push access, configuration, planning, colleagues,
 * settings, chat. Each feature puts its own in its place.
 */
const makeReceivers = (): BaseReceiver[] => [
  new ActivityReceiver(),
  new EcoReceiver(),
  new ScheduleReceiver(),
  new ServiceTimesReceiver(),
  new VehicleLinkReceiver(),
  new QuestionPathReceiver(),
  new MessageReceiver(),
  new PushAccessReceiver(),
  new ConfigurationReceiver(),
  new PlanningReceiver(),
  new UMReceiver(),
  new SettingReceiver(),
  new MessagingReceiver(),
];

/** Requests that must not be lost: they wait in the queue until the backend has answered. */
const queuedMessageTypes: readonly string[] = [
  activityMessageTypes.insertActivity,
  activityMessageTypes.activityUpdate,
  activityMessageTypes.startActivity,
  questionPathMessageTypes.closeQuestionPath,
  questionPathMessageTypes.getInstructionSetReply,
  questionPathMessageTypes.sendQpFeedback,
  questionPathMessageTypes.uploadDocImage,
  pubnubMessageTypes.authenticateVehicle,
  vehicleLinkMessageTypes.unlinkVehicle,
  trailerMessageTypes.connectTrailer,
  trailerMessageTypes.disconnectTrailer,
  planningMessageTypes.createPlanningStatus,
  pubnubMessageTypes.subscribeFeature,
  messagingMessageTypes.sendMessage,
  messagingMessageTypes.getMessages,
  configurationMessageTypes.getConfigSettings,
  ScheduleMessageTypes.updateTripLegFeedback,
  ScheduleMessageTypes.updateTripActionFeedback,
];

/** Those of them that a start, an answer or an end writes: they go out only when the app has saved that step. */
const messageTypesOfSteps: readonly string[] = [
  activityMessageTypes.insertActivity,
  activityMessageTypes.startActivity,
  questionPathMessageTypes.closeQuestionPath,
  questionPathMessageTypes.sendQpFeedback,
  questionPathMessageTypes.uploadDocImage,
  trailerMessageTypes.connectTrailer,
  trailerMessageTypes.disconnectTrailer,
  planningMessageTypes.createPlanningStatus,
  messagingMessageTypes.sendMessage,
  ScheduleMessageTypes.updateTripLegFeedback,
  ScheduleMessageTypes.updateTripActionFeedback,
];

/** The client is one for the whole process, and a second receiver of a kind would handle every answer twice. */
let isSetUp = false;

/** Makes the client ready to send. */
export function setUpBffClient(): void {
  if (isSetUp) return;
  if (!store.getState()._persist.rehydrated) {
    // Whose requests these are is in the saved state.
    persistor.subscribe(setUpBffClient);
    return;
  }
  isSetUp = true;
  for (const messageType of queuedMessageTypes) BFFClient.addMessageTypeToBeQueued(messageType);
  for (const messageType of messageTypesOfSteps) BFFClient.addMessageTypeOfSteps(messageType);
  for (const receiver of makeReceivers()) BFFClient.addResponseReceiver(receiver);
  BFFClient.completeBodiesOf(pubnubMessageTypes.subscribeFeature, withSecurityToken);
  BFFClient.setTokenCallBack(getAccessToken);
  BFFClient.addStore(store);
  BFFClient.initQueueDb();
}
