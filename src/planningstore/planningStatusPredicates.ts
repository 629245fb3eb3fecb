import { SecurePlanningOrderOption } from '@/core/configuration/options/configurationOptions';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { trackingConstants } from '@/core/constants/trackingConstants';
import type { PlaceTreeItem, PlanningTree } from '@/planning/data/PlanningTree';
import type { PlanningProgress, PlanningState } from '@/planning/state/PlanningState';
import { PlanningLevels } from './PlanningLevels';
import { PlanningStatus } from './PlanningStatus';

type Progress = Partial<PlanningProgress> | undefined;

/** The driver's progress with the free places, and with those of the running trip. */
export interface PlacesState {
  noTripParent: Progress;
  withTripParent: Progress;
}

const { NonExisting, ReadByDriver, Started, Finished, Canceled } = PlanningStatus;

/** Whether the app may change the status by itself. A stored status can be a text. */
export function isStatusUpdateNeeded(from: number | string | undefined, to: PlanningStatus): boolean {
  if (to === Canceled) return true;
  switch (Number.parseInt(String(from), 10)) {
    case NonExisting:
      return true;
    case ReadByDriver:
      return to === Started || to === Finished;
    case Started:
      return to === Finished;
    default:
      return false;
  }
}

/**
 * Whether an item is finished or withdrawn. On any other item the driver's begin or end is stored, whatever its status.
 */
export const isOver = (status: number | string | undefined): boolean =>
  [Finished, Canceled].includes(Number(status));

/** Finds a place of a trip, or a free one. */
export const findPlace = (
  { trips = [], places = [] }: PlanningTree = {},
  placeId: number | undefined,
): PlaceTreeItem | undefined =>
  [...trips.flatMap(({ Places }) => Places), ...places].find(({ PlanningId }) => PlanningId === placeId);

/**
 * Whether the office has closed or withdrawn the place while the driver was at work there, and needs no more reports
 * about it. False if the trip of the place has left the planning, since the app cannot tell then.
 */
export function isClosedByOffice(
  { planningData, ownSteps }: Pick<PlanningState, 'planningData' | 'ownSteps'>,
  { PlanningId: placeId, ParentId }: { PlanningId?: number; ParentId?: number },
): boolean {
  if (!planningData || placeId === undefined) return false;
  const isKnown = ParentId === undefined || planningData.trips?.some((trip) => trip.PlanningId === ParentId);
  const place = findPlace(planningData, placeId);
  const isClosed = place ? isOver(place.Status) : Boolean(isKnown);
  return isClosed && !hasFinished(ownSteps, PlanningLevels.Place, placeId);
}

/** Whether the driver has ended the trip himself, and the office has not opened it again. */
export function isTripEndedByDriver(
  { planningData, ownSteps }: Pick<PlanningState, 'planningData' | 'ownSteps'>,
  tripId: number,
): boolean {
  const trip = planningData?.trips?.find(({ PlanningId }) => PlanningId === tripId);
  return (!trip || isOver(trip.Status)) && hasFinished(ownSteps, PlanningLevels.Trip, tripId);
}

const hasFinished = (ownSteps: PlanningState['ownSteps'], level: PlanningLevels, id: number): boolean =>
  ownSteps.some((step) => step.level === level && step.planningId === id && step.status === Finished);

const isInProgress = (id: number | undefined, progress: Progress): boolean =>
  id !== undefined && progress?.inProgress === id;

const isCompleted = (id: number | undefined, progress: Progress): boolean =>
  id !== undefined && (progress?.completed?.includes(id) ?? false);

const countCompleted = (progress: Progress) => progress?.completed?.length ?? 0;

export const isTripInProgress = isInProgress;
export const isPlaceInProgress = isInProgress;
export const isTripCompleted = isCompleted;
export const isPlaceCompleted = isCompleted;

export const isTripNotStarted = (id: number | undefined, trips: Progress): boolean =>
  !isInProgress(id, trips) && !isCompleted(id, trips);

export const isIdsInProgress = (progress: Progress): boolean => (progress?.inProgress ?? '') !== '';

export const isSomeTripInprogress = isIdsInProgress;

export const isSomePlaceInprogress = ({ noTripParent, withTripParent }: PlacesState): boolean =>
  isIdsInProgress(noTripParent) || isIdsInProgress(withTripParent);

export const constructPlacesStateObject = (
  noTripParent: Progress,
  withTripParent: Progress,
): PlacesState => ({
  noTripParent,
  withTripParent,
});

export function isTripPlacesInProgress(
  id: number | undefined,
  trips: Progress,
  places: Progress,
  placeCount: number,
): boolean {
  return isInProgress(id, trips) && isIdsInProgress(places) && countCompleted(places) !== placeCount;
}

export function isTripInProgressHasCompletedAllPlaces(
  id: number | undefined,
  trips: Progress,
  places: Progress,
  placeCount: number,
): boolean {
  return isInProgress(id, trips) && countCompleted(places) === placeCount;
}

/** False if there is no planning. */
export function isAllPlanningItemsCompleted(
  tripCount: number | undefined,
  placeCount: number | undefined,
  trips: Progress,
  places: Progress,
): boolean {
  return tripCount === countCompleted(trips) && placeCount === countCompleted(places);
}

/** Whether the places have to be done in the order of their list. */
export const isSecurePlannnigActive = (option: number): boolean =>
  option === SecurePlanningOrderOption.FreePlanningNotActive;

/** Whether the workflow of an activity waits for the driver. */
export const isAnyActivitiesBusy = (activities: { loadingState?: string } | undefined): boolean =>
  activities?.loadingState === questionPathLoadingStates.qpReady;

export const isDriving = (driveState: string | undefined): boolean =>
  driveState === trackingConstants.ROLLING || driveState === trackingConstants.DRIVING;
