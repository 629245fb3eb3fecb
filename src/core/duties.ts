import type { ChatEvent } from '@/chat/state/serviceTypes';
import type { NewPlanningItem } from '@/planningstore/NewPlanningItem';
import type { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { RouteRequest } from '@/settings/data/SettingMessageTypes';
import type {
  DriverLinkEvent,
  VehicleLinkContexts,
  VehicleLinkMessageType,
} from '@/vehiclelink/vehicleLinkTypes';
import type { Activity } from './activity/Activity';
import type { ChannelMessage } from './realtime/data/ChannelMessage';
import type { AppThunk } from './store/storeTypes';

type Step<Result = void> = AppThunk<Promise<Result>>;
type FleetUnlink = VehicleLinkContexts['UNLINK_QIL_VEHICLE'];
type PlannedItem = { PlanningId: number };
type Outcomes = [onDone: () => void, onFailed: () => void];

/**
 * Functions of higher floors that lower ones need and may not import. `navigation/connectFeatures.ts` provides all of
 * them. A slice's plain action creators need no duty: every floor may import them.
 */
export interface Duties {
  // Vehicle link
  /** Sends a request about vehicles. */
  vehicleLinkStateSender<Type extends VehicleLinkMessageType>(
    messageType: Type,
    context: VehicleLinkContexts[Type],
  ): Promise<unknown>;
  /** Gives a vehicle of the fleet platform back. Rejects when the platform has not taken it. */
  giveVehicleBack(request: FleetUnlink): Promise<void>;
  /** Asks which vehicle a driver has who is signing in. */
  requestDriverStatus(driverId: string): Promise<void>;

  // Real-time channel
  /** Hands a message that the office has sent to the vehicle to its feature. Throws when it cannot be read. */
  routeChannelMessage(envelope: ChannelMessage): void;

  // Question paths
  /** Forgets every running question path and everything read from the stored set. */
  stopQuestionPaths(): void;
  startQuestionPaths(): void;
  /** Shows the actions of the stored set. */
  loadActions(): Step;
  /** Starts the action that a finished path has asked for. */
  startNextAction(startTime?: Date): Step<boolean | undefined>;
  startNextView(): AppThunk;
  /**
   * Ends the driver's open questions and begins the end-of-shift registration. Resolves with whether that has questions
   * to answer. With `time` the registration is sent without questions, as of that time.
   */
  startEndDriver(time?: Date): Promise<boolean>;
  /** Closes the running workflows, so that the office waits for none of them. */
  cancelWorkflows(): Promise<void>;
  /** Loads the company's own texts in this language. */
  changeWorkflowLanguage(language: string): Promise<void>;

  // Activities
  /** Keeps the activity in the driver's history and reports it. */
  insertActivity(activity: Activity): Step;
  /** Reports the activity without keeping it in the history. */
  insertActivitySender(activity: Activity): Promise<void>;
  sendRegistration(actionId: number, time?: Date): Step;
  /**
   * When the shift of a driver who is signing out ends: now, or with his last work if another one has taken his vehicle.
   * `taken`: when that was, if it could not be noted.
   */
  endOfShift(taken?: Date): Step<Date>;
  /** Adds a vehicle that was linked by its code to the activities database. */
  insertVehicle(id: number | string, code?: string, licensePlate?: string): Promise<unknown>;
  /** The driver took the card out of the vehicle: ends the open activities at that moment. */
  handleActivityForUnlinkEvent(event: DriverLinkEvent): void;
  startTracking(): void;
  /**
   * To be awaited before the driver begins work or ends his shift, which he does in a standing vehicle. Gives nothing
   * when the app has just seen the vehicle.
   */
  vehicleStands(): Promise<void> | undefined;
  startStandstillReminder(): Promise<unknown>;
  startWorkflowReminder(): Promise<unknown>;
  stopWorkflowReminder(reason: string): Promise<unknown>;

  // Planning
  clearPlanningData(): Promise<unknown>;
  discardPlanningActivity(): Step;
  stopPlaces(item: PlannedItem, isPlacesOfTrips: boolean, ...outcomes: Outcomes): Step;
  /** Reports that the driver has turned to other work. */
  stopPlanningActivities(item: PlannedItem, isPlacesOfTrips: boolean, ...outcomes: Outcomes): Step;
  stopTrips(item: PlannedItem, ...outcomes: Outcomes): Step;
  updatePlanningStatus(
    level: PlanningLevels,
    planningId: number,
    currentStatus: PlanningStatus,
    newStatus: PlanningStatus,
    parentTripId?: number,
    isPlacesOfTrips?: boolean,
  ): Step;
  insertPlanningItem(planningId: number, item: NewPlanningItem): Step;
  planningSender(messageType: string, item: Partial<NewPlanningItem>): Promise<unknown>;
  /** Whether the office still waits for the activity of a trip whose workflow is open on this device. */
  isActivityAwaited(): Promise<boolean>;

  // Text messages
  /** Writes to all dispatchers. Logs its failures. */
  sendTextMessage(text: string): Promise<void>;

  // Chat
  createDownloadFolder(userId: string): Promise<unknown>;
  /** Sends what the driver has written. Rejects when some of it has to stay on the device. */
  sendWaitingChats(): Promise<void>;
  signOutOfChat(): Promise<unknown>;
  syncConversations(flag: boolean): Promise<unknown>;
  /** An event of the fleet platform that has come over the chat's connection. */
  handleFleetEvent(event: ChatEvent): Promise<void>;

  // Settings
  /** Asks the backend for the driver's preferences; resolves when the request is on its way. */
  requestPreferences(): Promise<unknown>;
  /** Asks for a route. The answer arrives in the state of the chat. */
  requestBestRoute(request: RouteRequest): Promise<unknown>;
}

let provided: Duties | undefined;
const waiting: ((duties: Duties) => void)[] = [];

export function provideDuties(all: Duties): void {
  provided = all;
  for (const resolve of waiting.splice(0)) resolve(all);
}

export function duties(): Duties {
  if (!provided) throw new Error('The features are not connected yet');
  return provided;
}

/** For signing in and out, whose pages are on view before the code of a driver at work is loaded. */
export function awaitDuties(): Promise<Duties> {
  return provided ? Promise.resolve(provided) : new Promise((resolve) => waiting.push(resolve));
}
