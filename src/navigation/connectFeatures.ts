import { TrackingModule } from '@/activities/drivestate/TrackingModule';
import { handleActivityForUnlinkEvent } from '@/activities/history/data/handleActivityForUnlinkEvent';
import { IncompleteWorkflowPopupController } from '@/activities/reminders/IncompleteWorkflowPopupController';
import { WhatHappensPopupController } from '@/activities/reminders/WhatHappensPopupController';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import { activityReports } from '@/activities/state/activityReports';
import { endOfShift } from '@/activities/state/lastWorkSince';
import { createDownloadFolder } from '@/chat/media/chatFolders';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { sendWaitingChats } from '@/chat/traffic/retries';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { type Duties, provideDuties } from '@/core/duties';
import { bffApiService } from '@/core/queries/bffApiService';
import { persistQueries } from '@/core/queries/persistQueries';
import { queryClient } from '@/core/queries/queryClient';
import { store } from '@/core/store/store';
import { sendTextMessage } from '@/messaging/data/sendTextMessage';
import { planningSender } from '@/planning/data/planningSender';
import { isActivityAwaited } from '@/planning/schedule/data/isActivityAwaited';
import { planningActionThunks } from '@/planning/state/planningActionThunks';
import { onPosition } from '@/platform/location/backgroundLocation';
import { startingActions } from '@/questionpath/actions/startingActions';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { QuestionPathModule } from '@/questionpath/module/QuestionPathModule';
import { SettingMessageTypes } from '@/settings/data/SettingMessageTypes';
import { settingSender } from '@/settings/data/settingSender';
import { requestPreferences } from '@/settings/preferenceRequests';
import { getAccessToken } from '@/signin/auth0Actions';
import { giveVehicleBack } from '@/vehiclelink/giveVehicleBack';
import { requestDriverStatus } from '@/vehiclelink/requestDriverStatus';
import { vehicleLinkStateSender } from '@/vehiclelink/vehicleLinkStateSender';
import { handleFleetEvent } from './incoming/realtimeEventsHandler';
import { routeChannelMessage } from './incoming/routeChannelMessage';

export const appDuties: Duties = {
  vehicleLinkStateSender,
  giveVehicleBack,
  requestDriverStatus,

  routeChannelMessage,

  stopQuestionPaths: () => QuestionPathModule.stop(),
  startQuestionPaths: () => QuestionPathModule.start(),
  loadActions: startingActions.loadActions,
  startNextAction: startingActions.startNextAction,
  startNextView: startingActions.startNextView,
  startEndDriver: (time) =>
    store.dispatch(ISCoreActions.startLoginQp(FixedActionId.EndDriver, Boolean(time), { time })),
  cancelWorkflows: () => store.dispatch(ISCoreActions.cancelRunning()),
  changeWorkflowLanguage: ISCoreActions.languageChange,

  insertActivity: activityActionThunks.insertActivity,
  insertActivitySender: (activity) => store.dispatch(activityReports.send(activity)),
  sendRegistration: activityActionThunks.sendRegistration,
  endOfShift,
  insertVehicle: (id, code, licensePlate) =>
    store.dispatch(activityActionThunks.insertVehicle(Number(id), code, licensePlate)),
  handleActivityForUnlinkEvent,
  startTracking: () => TrackingModule.startTracking(),
  vehicleStands: () => TrackingModule.vehicleStands(),
  startStandstillReminder: () => WhatHappensPopupController.start(),
  startWorkflowReminder: () => IncompleteWorkflowPopupController.start(),
  stopWorkflowReminder: (reason) => IncompleteWorkflowPopupController.stop(reason),

  clearPlanningData: () => store.dispatch(planningActionThunks.clearPlanningData()),
  discardPlanningActivity: planningActionThunks.discardPlanningActivity,
  stopPlaces: planningActionThunks.stopPlaces,
  stopPlanningActivities: planningActionThunks.stopPlanningActivities,
  stopTrips: planningActionThunks.stopTrips,
  updatePlanningStatus: planningActionThunks.updatePlanningStatus,
  insertPlanningItem: planningActionThunks.insertPlanningItem,
  planningSender,
  isActivityAwaited,

  sendTextMessage,

  createDownloadFolder,
  sendWaitingChats,
  signOutOfChat: () => messagingInstance.logout(),
  syncConversations: (flag) => messagingInstance.syncConversations(flag),
  handleFleetEvent,

  requestPreferences,
  requestBestRoute: (request) => settingSender(SettingMessageTypes.getBestRoute, request),
};

/** Provides the duties that the features need of each other. Called once, before the features are used. */
export function connectFeatures(): void {
  bffApiService.setTokenCallBack(getAccessToken);
  void persistQueries(queryClient);
  provideDuties(appDuties);
  onPosition((position) => TrackingModule.setNewLocation(position));
}
