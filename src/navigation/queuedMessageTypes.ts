import { activityMessageTypes } from '@/activities/data/activityMessageTypes';
import { configurationMessageTypes } from '@/core/configuration/data/configurationMessageTypes';
import { pubnubMessageTypes } from '@/core/realtime/channel/pubnubSender';
import { messagingMessageTypes } from '@/messaging/data/messageServiceSender';
import { planningMessageTypes } from '@/planning/data/PlanningMessage';
import { ScheduleMessageTypes } from '@/planning/schedule/data/scheduleConstants';
import { questionPathMessageTypes } from '@/questionpath/reports/questionPathMessageTypes';
import { SettingMessageTypes } from '@/settings/data/SettingMessageTypes';
import { trailerMessageTypes } from '@/vehiclelink/trailerModule';
import { vehicleLinkMessageTypes } from '@/vehiclelink/vehicleLinkMessageTypes';

/**
 * The requests that must not be lost. They wait in the queue until the backend has answered. Every other request is
 * sent once, and is lost if it fails.
 *
 * Most are sent as soon as the backend can be reached. A request that belongs to a step of the driver's work (a start,
 * an answer, an end) also waits until the app has saved that step.
 */
export const queuedMessageTypes: Readonly<Record<string, 'at once' | 'after its step'>> = {
  [activityMessageTypes.insertActivity]: 'after its step',
  [activityMessageTypes.activityUpdate]: 'at once',
  [activityMessageTypes.startActivity]: 'after its step',
  [questionPathMessageTypes.closeQuestionPath]: 'after its step',
  [questionPathMessageTypes.getInstructionSetReply]: 'at once',
  [questionPathMessageTypes.sendQpFeedback]: 'after its step',
  [questionPathMessageTypes.uploadDocImage]: 'after its step',
  [pubnubMessageTypes.authenticateVehicle]: 'at once',
  [vehicleLinkMessageTypes.unlinkVehicle]: 'at once',
  [trailerMessageTypes.connectTrailer]: 'after its step',
  [trailerMessageTypes.disconnectTrailer]: 'after its step',
  [planningMessageTypes.createPlanningStatus]: 'after its step',
  [pubnubMessageTypes.subscribeFeature]: 'at once',
  [messagingMessageTypes.sendMessage]: 'after its step',
  [messagingMessageTypes.updateMessageStatus]: 'at once',
  [messagingMessageTypes.getMessages]: 'at once',
  [configurationMessageTypes.getConfigSettings]: 'at once',
  [SettingMessageTypes.updateLanguage]: 'at once',
  [ScheduleMessageTypes.updateTripLegFeedback]: 'after its step',
  [ScheduleMessageTypes.updateTripActionFeedback]: 'after its step',
};
