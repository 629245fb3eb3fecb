import { ModuleViewType } from 'questionpath';
import { launchView } from '@/core/pages/launchView';
import { PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { AppThunk } from '@/core/store/storeTypes';
import { isAllWorkPlanned } from '@/questionpath/actions/showQuestionPath';
import { getPlaceId } from '@/questionpath/entryviews/planning/plannedWork';

/** The pages of the planning are still open below the workflow. `pop` goes back to them. */
const backInStack = { pop: true };

/** Goes back to the page where the workflow was opened. A driver who has turned to another page stays there. */
export function returnToOpener(navigation: PageNavigation | undefined): AppThunk {
  return (dispatch, getState) => {
    if (!navigation?.isFocused()) return;
    const { mainNavigation, planning } = getState();
    const opener: string = mainNavigation.qpOpenedFrom ?? PageNames.DriverActivitiesModule;
    const { tripItem, tripIndex, isPlaceOfTrips } = planning.tripId?.tripNavigationDetails ?? {};
    const ofTrip = { item: tripItem, index: tripIndex, isPlaceOfTrips };
    if (opener === PageNames.PlacesOfTrips) navigation.navigate(opener, ofTrip, backInStack);
    else if (opener === PageNames.PlanningPage) navigation.navigate(opener, undefined, backInStack);
    // There is no page of activities then, and the main screen chooses another.
    else if (opener === PageNames.DriverActivitiesModule && isAllWorkPlanned(getState()))
      launchView(dispatch, ModuleViewType.InstructionSetModule);
    else navigation.navigate(opener, undefined);
  };
}

/** Goes back from an unfinished workflow: to the page of the place that it was started on, if there is one. */
export function returnFromPath(navigation: PageNavigation | undefined): AppThunk {
  return (dispatch, getState) => {
    const { planning, mainNavigation } = getState();
    const { placeSelectedIndex, tripId, planningData } = planning;
    const { tripItem, isPlaceOfTrips } = tripId?.tripNavigationDetails ?? {};
    // The office may have changed the trip since the driver started it, and put other places before this one.
    const trip = planningData?.trips?.find(({ PlanningId }) => PlanningId === tripId.inProgress) ?? tripItem;
    const isFromPlace = mainNavigation.qpOpenedFrom === PageNames.PlacesOfTrips && placeSelectedIndex >= 0;
    const places = (isFromPlace && trip?.Places) || [];
    const placeId = getPlaceId(getState());
    const index = places.findIndex(({ PlanningId }) => PlanningId === placeId);
    const item = places[index];
    if (!item) dispatch(returnToOpener(navigation));
    else if (navigation?.isFocused()) {
      const page = item.Products?.length ? PageNames.ProductForPlaces : PageNames.JobsForPlaces;
      navigation.navigate(page, { item, index, isPlaceOfTrips }, backInStack);
    }
  };
}
