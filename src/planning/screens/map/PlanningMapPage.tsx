import type { RouteProp } from '@react-navigation/native';
import { Paper } from 'component-kit/basics/Paper';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { MapFabButton } from '@/core/map/MapFabButton';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import type { RootState } from '@/core/store/storeTypes';
import { PlaceListItem } from '../lists/PlaceListItem';
import { useCloseWhenGone } from '../pageHooks';
import { planningNavigationHandlers } from '../planningNavigationHandlers';
import {
  getPlaceIndex,
  getPlacesUnderSelection,
  getPlaceToHighlight,
  getUpdatedData,
} from '../planningPageUtilities';
import type { PlanningNavigation, PlanningRoutes } from '../planningRoutes';
import { PlanningMap } from './PlanningMap';
import { findStatusOfMarkers, getPlacesGeoLocation, noPlace } from './placeMarkers';

interface PlanningMapPageProps {
  navigation: PlanningNavigation;
  route: RouteProp<PlanningRoutes, typeof PageNames.PlanningMapPage>;
}

/** The height that the button covers, alone and together with the card of a place below it. */
const coveredHeights = { button: 88, card: 270 };

/** The map with the places of the page beneath it, and the card of the picked place. */
export function PlanningMapPage({ navigation, route: { params } }: PlanningMapPageProps) {
  const t = useTranslate();
  const { componentType, navigationPropData, isPlaceOfTrips } = params;
  const places = useSelector(({ planning }: RootState) => getPlacesUnderSelection(planning, isPlaceOfTrips));
  const tripId = useSelector(({ planning }: RootState) => planning.tripId);
  const progress = useSelector(({ planning }: RootState) =>
    isPlaceOfTrips ? planning.placesOfTripsId : planning.placeId,
  );
  // The id and not the position, which changes when the office changes the trip.
  const [pickedPlanId, setPickedPlanId] = useState<number>();

  const isOfFreePlaces = componentType === PageNames.PlanningPage;
  const shown = useSelector(({ planning: { item, planningData } }: RootState) =>
    isOfFreePlaces
      ? undefined
      : getUpdatedData(componentType, navigationPropData, item, isPlaceOfTrips, planningData?.places),
  );
  const isGone = !isOfFreePlaces && !shown;
  useCloseWhenGone(isGone, navigation);
  const goBack = useCallback(
    () => planningNavigationHandlers.onPressBackButtonPlanningMapPage(navigation),
    [navigation],
  );
  if (isGone) return null;

  const markers = findStatusOfMarkers(getPlacesGeoLocation(places), progress, tripId);
  const givenId = getPlaceIndex(places, shown);
  const pickedId =
    givenId === noPlace ? places.findIndex(({ PlanningId }) => PlanningId === pickedPlanId) : givenId;
  const picked = places[pickedId];
  return (
    <View style={styles.page}>
      <HeaderBarHandler
        isNested
        overruleDefaultGoBack
        navigation={navigation}
        title={shown ? shown.Displaytext : t('pagesNames.planning', 'Planning')}
        onGoBack={goBack}
      />
      <PlanningMap
        placeMarkers={markers.filter(({ isCompleted }) => !(isOfFreePlaces && isCompleted))}
        {...getPlaceToHighlight(isOfFreePlaces ? undefined : componentType, pickedId)}
        pickedId={pickedId}
        onPick={(id) => setPickedPlanId(places[id]?.PlanningId)}
        isPlaceOfTrips={isPlaceOfTrips}
        coveredHeight={picked ? coveredHeights.card : coveredHeights.button}
      />
      <View style={styles.lowerEdge}>
        <MapFabButton
          icon="format-list-bulleted"
          text={t('planningPage.fabIcon.viewDetails', 'View details')}
          variant="extended"
          style={styles.button}
          onPress={() => planningNavigationHandlers.onPressDetailsFabAction(navigation)}
        />
        {picked && (
          <Paper testID="pickedPlace">
            <PlaceListItem placeItem={picked} index={pickedId} isClickable={false} />
          </Paper>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Leaves the credits of the map free.
  lowerEdge: { position: 'absolute', start: 16, end: 16, bottom: 32, gap: 16, pointerEvents: 'box-none' },
  button: { alignSelf: 'flex-end' },
});
