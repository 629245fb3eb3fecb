import { PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { AppThunk } from '@/core/store/storeTypes';
import type { ActionState } from '@/questionpath/state/QuestionPathState';

/** Whether the driver runs an activity that he picked from the list, and not one of the planning. */
export const isListedActivityRunning = ({ currentAction, actions }: ActionState): boolean =>
  currentAction !== undefined &&
  actions.some(
    ({ englishName, questionPathId }) =>
      englishName === currentAction.englishName && questionPathId === currentAction.questionPathId,
  );

/** Goes back to where the workflow was opened. A driver who has turned to another page stays there. */
export function returnToOpener(navigation: PageNavigation): AppThunk {
  return (_dispatch, getState) => {
    if (!navigation.isFocused()) return;
    const { mainNavigation, planning } = getState();
    const opener: string = mainNavigation.qpOpenedFrom ?? PageNames.DriverActivitiesModule;
    const { tripItem, tripIndex, isPlaceOfTrips } = planning.tripId?.tripNavigationDetails ?? {};
    const ofTrip = { item: tripItem, index: tripIndex, isPlaceOfTrips };
    navigation.navigate(opener, opener === PageNames.PlacesOfTrips ? ofTrip : undefined);
  };
}

/** Goes back from an unfinished workflow: to the jobs of the place that it was started for, if there is one. */
export function returnFromPath(navigation: PageNavigation): AppThunk {
  return (dispatch, getState) => {
    const { placeSelectedIndex = -1, tripId } = getState().planning;
    const { tripItem, isPlaceOfTrips } = tripId?.tripNavigationDetails ?? {};
    const item = tripItem?.Places?.[placeSelectedIndex];
    if (!item) dispatch(returnToOpener(navigation));
    else if (navigation.isFocused()) {
      navigation.navigate(PageNames.JobsForPlaces, { item, index: placeSelectedIndex, isPlaceOfTrips });
    }
  };
}
