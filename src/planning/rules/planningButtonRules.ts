import type { Translate } from 'component-kit/i18n/TranslateContext';
import type { Config } from '@/core/configuration/state/ConfigState';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { type NavigationApp, navigationAppLauncher } from '@/core/navigationapps/navigationAppLauncher';
import { steps } from '@/core/store/saving/steps';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { getPlaceButtonInput, getPlacesButtonParameters } from '@/planningstore/placeButtonRule';
import {
  constructPlacesStateObject,
  isPlaceCompleted,
  isSomePlaceInprogress,
  isSomeTripInprogress,
  isStatusUpdateNeeded,
  isTripCompleted,
  isTripInProgress,
} from '@/planningstore/planningStatusPredicates';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { PlaceTreeItem, TripTreeItem } from '../data/PlanningTree';
import { planningActions } from '../state/planningActions';
import { planningActionThunks } from '../state/planningActionThunks';
import type { ButtonKind } from './placesOfTrips';
import { planningQPHelper, resumePlace } from './planningQPHelper';

export interface ItemButton {
  kind: ButtonKind;
  disabled: boolean;
  /** The item is marked as busy or done. */
  chipState: boolean;
  isCompleted: boolean;
}

/** What the driver can do with a trip or a place just now. At the wheel: nothing. */
export function getButtonParamters(state: RootState, item: TripTreeItem | PlaceTreeItem): ItemButton {
  const button = 'Places' in item ? getTripButton(state, item) : getPlaceButton(state, item);
  return state.driveState.state === trackingConstants.DRIVING ? { ...button, disabled: true } : button;
}

function getTripButton({ planning }: RootState, { PlanningId, Places }: TripTreeItem): ItemButton {
  const { tripId, placeId, placesOfTripsId } = planning;
  const chipState = isTripInProgress(PlanningId, tripId);
  const shown = { chipState, isCompleted: false };
  if (isTripCompleted(PlanningId, tripId)) return { ...shown, kind: 'tripStop', disabled: true };
  if (chipState) {
    // Not by their number: the driver may have finished a place that the office had withdrawn meanwhile.
    const areAllDone = Places.every((place) => isPlaceCompleted(place.PlanningId, placesOfTripsId));
    return { ...shown, kind: 'tripStop', disabled: !areAllDone };
  }
  const isAtPlace = isSomePlaceInprogress(constructPlacesStateObject(placeId, placesOfTripsId));
  return { ...shown, kind: 'tripStart', disabled: isSomeTripInprogress(tripId) || isAtPlace };
}

function getPlaceButton(state: RootState, place: PlaceTreeItem): ItemButton {
  const { kind, disabled, placeChipState, isCompleted } = getPlacesButtonParameters(
    getPlaceButtonInput(state, place),
  );
  const isActionKnown = Boolean(state.planning.activityNames[place.PlannedActionId ?? 0]);
  return { kind, disabled: disabled || !isActionKnown, chipState: placeChipState, isCompleted };
}

export function startTrip(trip: TripTreeItem, index: number): AppThunk {
  return (dispatch, getState) => {
    dispatch(planningActions.setTripConfigPopUp(false, false));
    // The dialog has been open for a while.
    const { kind, disabled } = getTripButton(getState(), trip);
    if (kind !== 'tripStart' || disabled) return;
    const markStarted = () =>
      dispatch(planningActions.setTripIdStarted(trip.PlanningId, trip.Displaytext, index, true, trip));
    dispatch(
      takeStep(trip, PlanningStatus.Started, planningActionThunks.startTrips(trip, markStarted, ignore)),
    );
  };
}

/** Tells whether it has: the office can add a place while the driver is being asked. */
export function stopTrip(trip: TripTreeItem): AppThunk<boolean> {
  return (dispatch, getState) => {
    dispatch(planningActions.setTripConfigPopUp(false, false));
    const { kind, disabled } = getTripButton(getState(), trip);
    if (kind !== 'tripStop' || disabled) return false;
    const markFinished = () => dispatch(planningActions.setTripIdCompleted(trip.PlanningId));
    dispatch(
      takeStep(trip, PlanningStatus.Finished, planningActionThunks.stopTrips(trip, markFinished, ignore)),
    );
    return true;
  };
}

/** The reports and the new status are saved as one. Nobody waits for the office. */
function takeStep(
  { PlanningId, Status }: TripTreeItem,
  newStatus: PlanningStatus,
  report: AppThunk<Promise<void>>,
): AppThunk {
  return (dispatch) =>
    void steps.take(async () => {
      void dispatch(report);
      if (!isStatusUpdateNeeded(Status, newStatus)) return;
      await dispatch(
        planningActionThunks.updatePlanningStatus(PlanningLevels.Trip, PlanningId, Status, newStatus),
      );
    });
}

/** The same on the card of a place and on its page. */
export function pressPlaceButton(place: PlaceTreeItem, kind: ButtonKind): AppThunk<Promise<void>> {
  return async (dispatch) => {
    if (kind === 'workflow') return dispatch(resumePlace(place));
    if (kind !== 'placeStart') return;
    await planningQPHelper.openRelatedActions(dispatch, place);
    dispatch(questionPathActions.setQPCameraVisible(false));
    dispatch(planningActions.setGoToPlanningState(false));
  };
}

/** Asks for the mileage where the company wants it, and tells whether it does. Its answer then starts the activity. */
export function onPressAction(
  mileagePopup: Config['questionPath']['mileagePopup'],
  dispatch: AppDispatch,
): boolean {
  const isAsked =
    mileagePopup === 'ShowPopupWithMileageQuestionForEachActivity' ||
    mileagePopup === 'ShowPopupWithMileageQuestionWithPlanningOnly';
  if (isAsked) dispatch(questionPathActions.setOdometer(true));
  return isAsked;
}

export function onPressNavigateHandler(
  latitude: number,
  longitude: number,
  app: NavigationApp,
  t: Translate,
): void {
  navigationAppLauncher.startNavigationWithDeviceConfig(latitude, longitude, app, t);
}

function ignore(): void {}
