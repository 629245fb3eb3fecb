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

const { CREATED, PENDING, FINISHED, CANCELLED } = ILegStatus;

export const isFinished = ({ status }: { status: ILegStatus }) => status === FINISHED;

/** Whether nothing in the trip can be done any more. */
export const isOver = ({ status }: ScheduleLeg) => status === FINISHED || status === CANCELLED;

/**
 * True when the action may not be started or finished now: the actions of a started leg are done in their order. For
 * `missionBefore`, see the function of that name.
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
  // What has begun can be finished, even if the office has put other work before it since.
  if (actionStatus === PENDING || (missionIndex === 0 && actionIndex === 0)) return false;
  const predecessor = actionIndex > 0 ? mission.actions?.[actionIndex - 1] : missionBefore?.actions?.at(-1);
  return predecessor !== undefined && !isFinished(predecessor);
}

/** The last mission with actions before this position. Missions without actions delay nothing. */
export const missionBefore = (missions: readonly ScheduleMission[], position: number) =>
  missions.slice(0, position).findLast(({ actions }) => actions?.length);

/** The action that the driver has begun or, if there is none, the next one. */
export function findCurrentAction({
  missions = [],
}: ScheduleLeg): { mission: ScheduleMission; action: ScheduleAction } | undefined {
  const open = missions.flatMap((mission) =>
    isFinished(mission)
      ? []
      : actionsOf([mission]).flatMap((action) => (isFinished(action) ? [] : { mission, action })),
  );
  return open.find(({ action }) => action.status === PENDING) ?? open[0];
}

/** Whether the office has still to release the leg. Without a connection it cannot do so, and the driver may begin. */
export function isHeldBack(
  leg: ScheduleLeg,
  action: ScheduleAction,
  connectionState: string | undefined,
): boolean {
  const isFirst = leg.missions?.[0]?.actions?.[0]?.id === action.id;
  return isFirst && leg.canExecute !== true && connectionState === bffConnectionStates.idle;
}

/**
 * Whether the workflow of the action has to be completed. The office also hears "Started" for an empty workflow, and
 * may keep a session that nobody can complete.
 */
export const hasOpenWorkflow = (
  { id, status, workflowId, workflowSessionId }: ScheduleAction,
  unopenedActionId: string | undefined,
) =>
  status === PENDING && namesWorkflow(workflowId) && (Boolean(workflowSessionId) || id === unopenedActionId);

/** For example "3/5". */
export function countActions({ missions }: ScheduleLeg): string {
  const actions = actionsOf(missions);
  return `${actions.filter(isFinished).length}/${actions.length}`;
}

export const selectDriverId = ({ auth }: RootState): string => auth.driverId ?? '';

export const selectAssetId = ({ linkVehicleReducer }: RootState): string =>
  (linkVehicleReducer.selectedVehicle || undefined)?.assetId ?? '';

export const selectIsDriving = ({ driveStateEvents }: RootState) =>
  !driveStateEvents.isActivitySelectionEnabled;

export const selectIsOpenLegGone = ({ schedule: { overviewLeg } }: RootState) =>
  overviewLeg?.isWithdrawn === true;

/** Whether nothing in the open trip can be done any more, possibly because the office has withdrawn it. */
export const selectIsOpenLegOver = (state: RootState): boolean => {
  const { overviewLeg: leg } = state.schedule;
  return leg !== null && (isOver(leg) || selectIsOpenLegGone(state));
};

/** The present time for a report that will arrive late; nothing while there is a network. */
export const offlineTimeNow = (state: RootState) =>
  selectIsOffline(state) ? new Date().toISOString() : null;
