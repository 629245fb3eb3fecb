import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { selectIsOffline } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import {
  actionsOf,
  ILegStatus,
  namesWorkflow,
  type ScheduleAction,
  type ScheduleLeg,
  type ScheduleMission,
} from './data/scheduleRecords';

const { CREATED, PENDING, FINISHED } = ILegStatus;

export const isFinished = ({ status }: { status: ILegStatus }) => status === FINISHED;

/**
 * True when the action may not be started or finished now: the actions of a started leg are done one after the
 * other. `missionBefore` is what the function of that name gives.
 */
export function checkActionStatus(
  missionIndex: number,
  actionIndex: number,
  actionStatus: ILegStatus,
  mission: ScheduleMission,
  missionBefore: ScheduleMission | undefined,
  legStatus: ILegStatus,
): boolean {
  if (isFinished(mission) || actionStatus === FINISHED || legStatus === CREATED) return true;
  if (missionIndex === 0 && actionIndex === 0) return false;
  const predecessor = actionIndex > 0 ? mission.actions?.[actionIndex - 1] : missionBefore?.actions?.at(-1);
  return predecessor !== undefined && !isFinished(predecessor);
}

/** A stop without work holds nothing up. */
export const missionBefore = (missions: readonly ScheduleMission[], position: number) =>
  missions.slice(0, position).findLast(({ actions }) => actions?.length);

/** What the driver has to do next. */
export function findCurrentAction(
  leg: ScheduleLeg,
): { mission: ScheduleMission; action: ScheduleAction } | undefined {
  for (const mission of leg.missions ?? []) {
    const action = isFinished(mission) ? undefined : mission.actions?.find((one) => !isFinished(one));
    if (action) return { mission, action };
  }
  return undefined;
}

/** The office has not released the leg yet. Without a connection it could not, so the driver may begin. */
export function isHeldBack(
  leg: ScheduleLeg,
  action: ScheduleAction,
  connectionState: string | undefined,
): boolean {
  const isFirst = leg.missions?.[0]?.actions?.[0]?.id === action.id;
  return isFirst && leg.canExecute !== true && connectionState === bffConnectionStates.idle;
}

/** The office hears "Started" of the empty workflow too, and may keep a session that nobody could complete. */
export const hasOpenWorkflow = (
  { id, status, workflowId, workflowSessionId }: ScheduleAction,
  unopenedActionId: string | undefined,
) =>
  status === PENDING && namesWorkflow(workflowId) && (Boolean(workflowSessionId) || id === unopenedActionId);

/** As in "3/5". */
export function countActions({ missions }: ScheduleLeg): string {
  const actions = actionsOf(missions);
  return `${actions.filter(isFinished).length}/${actions.length}`;
}

export const selectDriverId = ({ auth }: RootState): string => auth.driverId ?? '';

export const selectAssetId = ({ linkVehicleReducer }: RootState): string =>
  (linkVehicleReducer.selectedVehicle || undefined)?.assetId ?? '';

export const selectIsDriving = ({ driveStateEvents }: RootState) =>
  !driveStateEvents.isActivitySelectionEnabled;

/** Also when the event of another leg has come since. */
export const selectIsOpenLegGone = ({ schedule: { overviewLeg, deletedLegId, legs } }: RootState) =>
  overviewLeg?.id === deletedLegId && !legs.items.some(({ id }) => id === deletedLegId);

/** The time for a report that will arrive late; nothing with a network. */
export const offlineTimeNow = (state: RootState) =>
  selectIsOffline(state) ? new Date().toISOString() : null;
