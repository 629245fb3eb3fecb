import { activityMessageTypes } from '../activities/data/activityMessageTypes';
import { configurationMessageTypes } from '../core/configuration/data/configurationMessageTypes';
import { vehicleLinkMessageTypes } from '../core/vehiclelink/vehicleLinkMessageTypes';
import { questionPathMessageTypes } from '../questionpath/reports/questionPathMessageTypes';

/** Requests that must not be lost: they wait in the queue until the backend has answered. */
export const queuedMessageTypes: readonly string[] = [
  activityMessageTypes.insertActivity,
  activityMessageTypes.activityUpdate,
  activityMessageTypes.startActivity,
  questionPathMessageTypes.closeQuestionPath,
  questionPathMessageTypes.getInstructionSetReply,
  questionPathMessageTypes.sendQpFeedback,
  questionPathMessageTypes.uploadDocImage,
  'AUTHENTICATE_VEHICLE',
  vehicleLinkMessageTypes.unlinkVehicle,
  'CREATE_PLANNING_STATUS',
  'SUBSCRIBE_FEATURE',
  // These two are written with a blank.
  'SEND MESSAGE',
  'GET MESSAGES',
  configurationMessageTypes.getConfigSettings,
  'UPDATE_TRIP_LEG_FEEDBACK',
  'UPDATE_TRIP_ACTION_FEEDBACK',
];
