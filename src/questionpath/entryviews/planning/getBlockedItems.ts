import { ActionType } from 'questionpath';
import { SecurePlanningOrderOption } from '@/core/configuration/options/configurationOptions';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { RootState } from '@/core/store/storeTypes';
import type { PlanningState } from '@/planning/state/PlanningState';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlanningItem } from '@/planningstore/planningItems';

/** An item of any level as a table shows it. Only trips and places have a status of their own, at times as text. */
type ListedItem = Pick<PlanningItem, 'planningId' | 'parentId' | 'displayText'> & {
  status?: number | string | null;
};

interface PlannedTrip {
  PlanningId: number;
  Places?: readonly { PlanningId: number }[];
}

/** The items that the driver cannot pick yet, or no longer, where the planning has a fixed order. */
export function getBlockedItems(
  items: readonly ListedItem[],
  { config, planning, questionPath }: RootState,
): ReadonlySet<ListedItem> {
  if (config.general.securePlanningViaOrder === SecurePlanningOrderOption.FreePlanningActive)
    return new Set();
  const firstIndex = getIndexInTrip(items, planning.planningData);
  if (firstIndex === undefined) return new Set(items.filter(isNotStarted));
  // The activity that asks this very question does not stand in its own way.
  const isBusy =
    questionPath.qpDetails.actionType !== ActionType.Activity &&
    questionPath.activities.loadingState === questionPathLoadingStates.qpReady;
  return new Set(items.filter((item, row) => isOutOfOrder(item, firstIndex + row, planning, isBusy)));
}

/** Where the items begin among the places of their trip, if they are its last ones. */
function getIndexInTrip(items: readonly ListedItem[], planningData: unknown): number | undefined {
  const { trips = [] } = (planningData ?? {}) as { trips?: readonly PlannedTrip[] };
  const places = trips.find(({ PlanningId }) => PlanningId === items[0]?.parentId)?.Places ?? [];
  const firstIndex = places.length - items.length;
  return items[0] && places[firstIndex]?.PlanningId === items[0].planningId ? firstIndex : undefined;
}

const isNotStarted = ({ status }: ListedItem) =>
  status !== undefined && status !== null && status !== '' && Number(status) !== PlanningStatus.Started;

/** One place after the other, and only those of the trip that runs. */
function isOutOfOrder(
  { planningId, parentId }: ListedItem,
  index: number,
  { tripId, placesOfTripsId, isActivityProgress, selectedPlanItem }: PlanningState,
  isBusy: boolean,
): boolean {
  const completed = placesOfTripsId?.completed ?? [];
  if (tripId?.completed?.includes(parentId)) return true;
  if (placesOfTripsId?.inProgress === planningId) return false;
  if (isActivityProgress && selectedPlanItem.PlanningId === planningId) return false;
  return (
    isBusy || completed.includes(planningId) || tripId?.inProgress !== parentId || index !== completed.length
  );
}
