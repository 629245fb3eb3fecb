import type { HeaderBarOptions } from '@/core/pages/HeaderBarOptions';
import { PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { AppDispatch } from '@/core/store/storeTypes';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { isStatusUpdateNeeded } from '@/planningstore/planningStatusPredicates';
import type { JobTreeItem, PlaceTreeItem, TripTreeItem } from '../data/PlanningTree';
import type { PlanningState } from '../state/PlanningState';
import { planningActions } from '../state/planningActions';
import { planningActionThunks } from '../state/planningActionThunks';
import type { ItemPageName, MapPageParams, PlanningNavigation } from './planningRoutes';

const { setPageHeaderTitle, setSelectedPlaceIndex, iconUpdateOnProgressAction } = planningActions;
const { Trip, Place, Job } = PlanningLevels;

/** Opens and closes the pages of the planning. Sets their titles, and marks opened items as read. */
export const planningNavigationHandlers = {
  onPressTripItemAction(
    dispatch: AppDispatch,
    navigation: PlanningNavigation,
    trip: TripTreeItem,
    index: number,
  ) {
    dispatch(setPageHeaderTitle(trip.Displaytext ?? '', Trip));
    dispatch(setSelectedPlaceIndex(-1));
    dispatch(iconUpdateOnProgressAction(0));
    dispatch(planningActions.setItemIndexSectionData(trip, index));
    markAsRead(dispatch, Trip, trip);
    navigation.navigate(PageNames.PlacesOfTrips, { item: trip, index, isPlaceOfTrips: true });
  },

  onPressPlaceItemAction(
    dispatch: AppDispatch,
    navigation: PlanningNavigation,
    place: PlaceTreeItem,
    index: number,
  ) {
    dispatch(setPageHeaderTitle(place.Displaytext ?? '', Place));
    dispatch(iconUpdateOnProgressAction(0));
    dispatch(setSelectedPlaceIndex(index));
    markAsRead(dispatch, Place, place);
    const page = place.Products.length > 0 ? PageNames.ProductForPlaces : PageNames.JobsForPlaces;
    navigation.navigate(page, { item: place, index, isPlaceOfTrips: place.ParentId !== undefined });
  },

  onPressJobItemAction(
    dispatch: AppDispatch,
    navigation: PlanningNavigation,
    job: JobTreeItem,
    isPlaceOfTrips: boolean,
  ) {
    dispatch(setPageHeaderTitle(job.Displaytext ?? '', Job));
    dispatch(iconUpdateOnProgressAction(0));
    navigation.navigate(PageNames.ProductForJobs, { item: job, isPlaceOfTrips });
  },

  onPressMapFabAction(
    dispatch: AppDispatch,
    navigation: PlanningNavigation,
    title: string,
    map: MapPageParams,
  ) {
    dispatch(setPageHeaderTitle(title, PageNames.PlanningMapPage));
    dispatch(iconUpdateOnProgressAction(0));
    navigation.navigate(PageNames.PlanningMapPage, map);
  },

  onPressDetailsFabAction(navigation: PlanningNavigation) {
    navigation.goBack();
  },

  onPressBackButtonPlaceOfTripsBlock(
    navigation: PlanningNavigation,
    page: ItemPageName,
    dispatch: AppDispatch,
    titles: PlanningState['pageHeaderTitle'],
  ) {
    if (page === PageNames.JobsForPlaces) dispatch(setSelectedPlaceIndex(-1));
    const titleBeneath = {
      [PageNames.PlacesOfTrips]: '',
      [PageNames.JobsForPlaces]: titles.Trip,
      [PageNames.ProductForPlaces]: titles.Trip,
      [PageNames.ProductForJobs]: titles.Place,
    }[page];
    dispatch(setPageHeaderTitle(titleBeneath, PageNames.PlanningMapPage));
    navigation.goBack();
  },

  /** The map is another view of the page beneath it, so "back" closes both. */
  onPressBackButtonPlanningMapPage(navigation: PlanningNavigation) {
    navigation.pop(2);
  },

  /** On the deeper pages, the planning's button in the main bar leads back to the list. */
  onPressPlanningTabBar(navigation: PageNavigation, { overruleDefaultGoBack }: HeaderBarOptions) {
    if (overruleDefaultGoBack) navigation.navigate(PageNames.PlanningPage, undefined, { pop: true });
  },
};

/** The office does not hear of this status. */
function markAsRead(
  dispatch: AppDispatch,
  level: PlanningLevels,
  { PlanningId, Status, ParentId }: Pick<PlaceTreeItem, 'PlanningId' | 'Status' | 'ParentId'>,
): void {
  const { ReadByDriver } = PlanningStatus;
  if (!isStatusUpdateNeeded(Status, ReadByDriver)) return;
  void dispatch(
    planningActionThunks.updatePlanningStatus(
      level,
      PlanningId,
      Status,
      ReadByDriver,
      ParentId,
      ParentId !== undefined,
    ),
  );
}
