import type { Activity } from '../activities/data/Activity';
import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import type { AppDispatch, AppThunk } from '../core/store/AppStore';
import type { PlanningLevels } from '../planning/data/PlanningLevels';
import type { PlanningStatus } from '../planning/data/PlanningStatus';
import type { NewPlanningItem } from './NewPlanningItem';
import type { TrailerService } from './TrailerService';

type PlannedItem = { PlanningId: number };

/**
 * What question paths set off in parts of the app that build on question paths themselves and therefore cannot be
 * imported. Each part names its operations here when the app starts; tests put their own in.
 */
export interface Neighbours {
  /** Keeps the activity in the driver's history and reports it. */
  insertActivity(activity: Activity): AppThunk<Promise<void>>;
  /** Only reports it. */
  insertActivitySender(activity: Activity): Promise<void>;
  sendRegistration(actionId: number, time?: Date): AppThunk<Promise<void>>;
  setActionListTabIndex(index: number): AppThunk;

  discardPlanningActivity(): AppThunk<Promise<void>>;
  stopPlaces(
    item: PlannedItem,
    isPlacesOfTrips: boolean,
    onDone: () => void,
    onFailed: () => void,
  ): AppThunk<Promise<void>>;
  /** Reports that the driver has turned to other work. */
  stopPlanningActivities(
    item: PlannedItem,
    isPlacesOfTrips: boolean,
    onDone: () => void,
    onFailed: () => void,
  ): AppThunk<Promise<void>>;
  stopTrips(item: PlannedItem, onDone: () => void, onFailed: () => void): AppThunk<Promise<void>>;
  updatePlanningStatus(
    level: PlanningLevels,
    planningId: number,
    currentStatus: PlanningStatus,
    newStatus: PlanningStatus,
    parentTripId?: number,
    isPlacesOfTrips?: boolean,
  ): AppThunk<Promise<void>>;
  insertPlanningItem(planningId: number, item: NewPlanningItem): AppThunk<Promise<void>>;
  planningSender(messageType: string, item: Partial<NewPlanningItem>): Promise<unknown>;

  /** Opens the page of a `ModuleViewType`. */
  launchView(dispatch: AppDispatch, viewId: number): void;
  /** Writes to all dispatchers. Logs its failures. */
  sendTextMessage(text: string): Promise<void>;
  trailers: TrailerService;

  /** Start what the finished path has asked for. */
  startNextAction(): AppThunk<Promise<boolean | undefined>>;
  startNextView(): AppThunk;
}

const missing = (name: string) => {
  logger.error(LogFeatures.QUESTIONPATH, 'Question paths need what nobody has put in: ', name);
};
const missingStep = (name: string) => () => async () => missing(name);
const missingCall = (name: string) => async () => missing(name);

const connected: Neighbours = {
  insertActivity: missingStep('insertActivity'),
  insertActivitySender: missingCall('insertActivitySender'),
  sendRegistration: missingStep('sendRegistration'),
  setActionListTabIndex: () => () => missing('setActionListTabIndex'),
  discardPlanningActivity: missingStep('discardPlanningActivity'),
  stopPlaces: missingStep('stopPlaces'),
  stopPlanningActivities: missingStep('stopPlanningActivities'),
  stopTrips: missingStep('stopTrips'),
  updatePlanningStatus: missingStep('updatePlanningStatus'),
  insertPlanningItem: missingStep('insertPlanningItem'),
  planningSender: missingCall('planningSender'),
  launchView: () => missing('launchView'),
  sendTextMessage: missingCall('sendTextMessage'),
  trailers: {
    connect: missingCall('trailers'),
    disconnect: missingCall('trailers'),
    getTrailerList: async () => [],
  },
  startNextAction: () => async () => {
    missing('startNextAction');
    return undefined;
  },
  startNextView: () => () => missing('startNextView'),
};

export function setNeighbours(neighbours: Partial<Neighbours>): void {
  Object.assign(connected, neighbours);
}

export const neighbours = (): Neighbours => connected;
