import { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlaceTreeItem, PlanningTree } from '../data/PlanningTree';
import type { PlaceProgress, PlanningState } from './PlanningState';
import { initialState } from './PlanningState';

type Progress = Pick<PlanningState, 'placeId' | 'tripId' | 'placesOfTripsId'>;
type WithStatus = { PlanningId: number; Status?: PlanningStatus };

const hasStatus = (status: PlanningStatus) => (item: WithStatus) => Number(item.Status) === status;
const isStarted = hasStatus(PlanningStatus.Started);

export const getFinishedIds = (items: readonly WithStatus[]): number[] =>
  items.filter(hasStatus(PlanningStatus.Finished)).map(({ PlanningId }) => PlanningId);

/** The driver's progress according to the planning. If several items are started, the last one counts. */
export function getProgress(tree: PlanningTree | undefined, last: PlanningState['placeId']): Progress {
  const { trips = [], places = [] } = tree ?? {};
  const running = trips.filter(isStarted);
  const trip = running.at(-1);
  return {
    placeId: getFreeProgress(places, last.indexToShift),
    tripId: trip
      ? {
          inProgress: trip.PlanningId,
          completed: getFinishedIds(trips),
          tripName: trip.Displaytext,
          tripNavigationDetails: { tripItem: trip, tripIndex: trips.indexOf(trip), isPlaceOfTrips: true },
        }
      : { ...initialState.tripId, completed: getFinishedIds(trips) },
    placesOfTripsId: getPlaceProgress(running.flatMap(({ Places }) => Places)),
  };
}

/** If the places have changed and none of them is running, the letters begin again with A. */
function getFreeProgress(places: readonly PlaceTreeItem[], indexToShift: number): PlanningState['placeId'] {
  const goesOn = places.length === 0 || places.some(isStarted);
  return { ...getPlaceProgress(places), indexToShift: goesOn ? indexToShift : 0 };
}

function getPlaceProgress(places: readonly PlaceTreeItem[]): PlaceProgress {
  const place = places.filter(isStarted).at(-1);
  return {
    inProgress: place?.PlanningId ?? '',
    completed: getFinishedIds(places),
    activityId: place?.PlannedActionId ?? '',
  };
}
