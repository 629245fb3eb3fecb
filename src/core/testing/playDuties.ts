import { type Duties, duties, provideDuties } from '@/core/duties';

const nothing = () => {};
const done = async () => {};
const step = () => done;

const idle: Duties = {
  vehicleLinkStateSender: done,
  giveVehicleBack: done,
  requestDriverStatus: done,
  routeChannelMessage: () => undefined,
  stopQuestionPaths: nothing,
  startQuestionPaths: nothing,
  loadActions: step,
  startNextAction: () => async () => undefined,
  startNextView: () => nothing,
  startEndDriver: async () => false,
  cancelWorkflows: done,
  changeWorkflowLanguage: done,
  insertActivity: step,
  insertActivitySender: done,
  sendRegistration: step,
  endOfShift: (taken) => async () => taken ?? new Date(),
  insertVehicle: done,
  handleActivityForUnlinkEvent: nothing,
  startTracking: nothing,
  vehicleStands: () => undefined,
  startStandstillReminder: done,
  startWorkflowReminder: done,
  stopWorkflowReminder: done,
  clearPlanningData: done,
  discardPlanningActivity: step,
  stopPlaces: step,
  stopPlanningActivities: step,
  stopTrips: step,
  updatePlanningStatus: step,
  insertPlanningItem: step,
  planningSender: done,
  isActivityAwaited: async () => false,
  sendTextMessage: done,
  createDownloadFolder: done,
  sendWaitingChats: done,
  signOutOfChat: done,
  syncConversations: done,
  handleFleetEvent: done,
  requestPreferences: done,
  requestBestRoute: done,
};

/** Makes all duties do nothing, as at the start of each test file. */
export function resetDuties(): void {
  provideDuties(idle);
}

/** Replaces these duties. The others stay as they are. */
export function playDuties(played: Partial<Duties>): void {
  provideDuties({ ...duties(), ...played });
}

resetDuties();
