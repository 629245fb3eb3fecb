import { SecurePlanningOrderOption } from '@/core/configuration/options/configurationOptions';
import type { RootState } from '@/core/store/storeTypes';
import type { PlaceTreeItem } from '@/planning/data/PlanningTree';
import type { PlanningProgress } from '@/planning/state/PlanningState';
import { PlanningStatus } from './PlanningStatus';
import {
  constructPlacesStateObject,
  isAnyActivitiesBusy,
  isIdsInProgress,
  isPlaceCompleted,
  isPlaceInProgress,
  isSomePlaceInprogress,
  isSomeTripInprogress,
  isTripCompleted,
  isTripInProgress,
  type PlacesState,
} from './planningStatusPredicates';

type Place = Pick<PlaceTreeItem, 'PlanningId' | 'ParentId' | 'Status'>;

export interface PlaceButtonInput {
  data: Place;
  tripId: PlanningProgress;
  /** The progress with places of this kind: those of trips, or the free ones. */
  placesId: PlanningProgress;
  isPlaceOfTrips: boolean;
  /** With a fixed order, the place may begin when this many places are done. */
  placeIndex: number;
  securePlanningOrder: number;
  placesState: PlacesState;
  qpActivity?: { loadingState?: string; rootPlanningContext?: object };
  isConfirmQPClicked: boolean;
  /** False while planned work is being started, or is running. */
  loginStatus: boolean;
  /** The place whose start was begun last. */
  selectedAction: { PlanningId?: number };
  isActivityProgress: boolean;
}

export interface PlaceButton {
  kind: 'placeStart' | 'workflow' | 'completed';
  disabled: boolean;
  /** Whether the place has a chip, "busy" or "done". */
  placeChipState: boolean;
  isCompleted: boolean;
}

function createButtonParameters(
  kind: PlaceButton['kind'],
  disabled: boolean,
  placeChipState: boolean,
  isCompleted: boolean,
): PlaceButton {
  return { kind, disabled, placeChipState, isCompleted };
}

const completedButton = createButtonParameters('completed', true, true, true);
const workflowButton = createButtonParameters('workflow', false, true, false);

/** The button of a place, and whether the driver can press it. */
export function getPlacesButtonParameters(input: PlaceButtonInput): PlaceButton {
  return input.securePlanningOrder === SecurePlanningOrderOption.FreePlanningActive
    ? getFreePlanningActiveButtonParameter(input)
    : getFreePlanningInActiveButtonParameter(input);
}

/** For companies that want the places done in their order. */
function getFreePlanningInActiveButtonParameter(input: PlaceButtonInput): PlaceButton {
  const { placeIndex, placesId } = input;
  return getButtonOfBegunPlace(input) ?? getStartButton(input, placeIndex !== placesId.completed.length);
}

/** For companies that let the driver choose. He can begin with any place, but has to finish it before the next. */
function getFreePlanningActiveButtonParameter(input: PlaceButtonInput): PlaceButton {
  const { placesId, placesState } = input;
  const isFirst = placesId.completed.length === 0 && !isIdsInProgress(placesId);
  return (
    getButtonOfBegunPlace(input) ?? getStartButton(input, !isFirst && isSomePlaceInprogress(placesState))
  );
}

function getButtonOfBegunPlace(input: PlaceButtonInput): PlaceButton | undefined {
  const { data, tripId, placesId, isConfirmQPClicked, loginStatus, selectedAction } = input;
  if (isTripCompleted(data.ParentId, tripId)) return completedButton;
  if (isPlaceInProgress(data.PlanningId, placesId)) {
    // The workflow is over, but has not finished the place.
    const isOver = isConfirmQPClicked || loginStatus;
    if (isOver) {
      return createButtonParameters('placeStart', isUnplannedWorkOpen(input), isConfirmQPClicked, false);
    }
    // The workflow under way can belong to another place, which is to be done first.
    const isElsewhere = (selectedAction.PlanningId ?? data.PlanningId) !== data.PlanningId;
    return isElsewhere ? createButtonParameters('placeStart', true, false, false) : workflowButton;
  }
  if (input.isActivityProgress && selectedAction.PlanningId === data.PlanningId) return workflowButton;
  return isPlaceCompleted(data.PlanningId, placesId) ? completedButton : undefined;
}

/**
 * Whether a workflow without a place waits for the driver. The start of the place would discard its answers, or take it
 * for the work at the place and never finish that.
 */
const isUnplannedWorkOpen = ({ qpActivity }: PlaceButtonInput): boolean =>
  isAnyActivitiesBusy(qpActivity) && !qpActivity?.rootPlanningContext;

function getStartButton(input: PlaceButtonInput, isOutOfTurn: boolean): PlaceButton {
  const { data, tripId, placesState } = input;
  const hasToWait = input.isPlaceOfTrips
    ? !isTripInProgress(data.ParentId, tripId)
    : isSomeTripInprogress(tripId) || isSomePlaceInprogress(placesState);
  const disabled = isAnyActivitiesBusy(input.qpActivity) || hasToWait || isOutOfTurn;
  return createButtonParameters(
    'placeStart',
    disabled,
    false,
    Number(data.Status) === PlanningStatus.Finished,
  );
}

/** Reads the input of the rule from the state. */
export function getPlaceButtonInput(
  { planning, config, questionPath }: RootState,
  data: Place,
): PlaceButtonInput {
  const { planningData, placeId, placesOfTripsId } = planning;
  const isPlaceOfTrips = data.ParentId !== undefined;
  const placesId = isPlaceOfTrips ? placesOfTripsId : placeId;
  const places = isPlaceOfTrips
    ? planningData?.trips?.find(({ PlanningId }) => PlanningId === data.ParentId)?.Places
    : planningData?.places;
  // Counts open places only: the office can put a new place before finished ones, and the first open one may begin all
  // the same.
  const openPlaces = (places ?? []).filter(({ PlanningId }) => !isPlaceCompleted(PlanningId, placesId));
  const openBefore = openPlaces.findIndex(({ PlanningId }) => PlanningId === data.PlanningId);
  return {
    data,
    tripId: planning.tripId,
    placesId,
    isPlaceOfTrips,
    placeIndex: placesId.completed.length + openBefore,
    securePlanningOrder: config.general.securePlanningViaOrder,
    placesState: constructPlacesStateObject(placeId, placesOfTripsId),
    qpActivity: questionPath.activities,
    isConfirmQPClicked: planning.isConfirmQPClicked,
    loginStatus: planning.isLogin,
    selectedAction: planning.selectedPlanItem,
    isActivityProgress: planning.isActivityProgress,
  };
}
