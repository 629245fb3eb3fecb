import type { RouteProp } from '@react-navigation/native';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Tabs } from 'component-kit/layout/Tabs';
import { useTheme } from 'component-kit/themes/useTheme';
import { memo, type ReactNode, useCallback, useEffect, useState } from 'react';
import { ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';
import { shallowEqual, useDispatch, useSelector, useStore } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import { RestsWhileCovered } from '@/core/pages/RestsWhileCovered';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { PlaceTreeItem } from '@/planning/data/PlanningTree';
import { planningActions } from '@/planning/state/planningActions';
import { InfoBlock } from '../info/InfoBlock';
import { PlanningListBlock } from '../lists/PlanningListBlock';
import { PlanningFab, roomForFab, useFabVariant } from '../map/PlanningFab';
import { getPlacesGeoLocation } from '../map/placeMarkers';
import { TabletMapView } from '../map/TabletMapView';
import { useCloseWhenGone, useSelectedPlace } from '../pageHooks';
import { planningNavigationHandlers } from '../planningNavigationHandlers';
import {
  getListDataForTab,
  getPlaceIndex,
  getPlacesUnderSelection,
  getTabNames,
  getUpdatedData,
  isTrip,
  type ShownItem,
} from '../planningPageUtilities';
import type { ItemPageName, PlanningNavigation, PlanningRoutes } from '../planningRoutes';
import { ItemHeader } from './ItemHeader';

interface PlanningItemDetailPageProps {
  navigation: PlanningNavigation;
  route: RouteProp<PlanningRoutes, ItemPageName>;
}

/**
 * The page of a trip, a place or a job. Shows the item as it is in the planning now, and closes when the item is gone.
 */
export function PlanningItemDetailPage({ navigation, route: { name, params } }: PlanningItemDetailPageProps) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const { paper } = useTheme().colors.palette.background;
  const { isPlaceOfTrips } = params;
  const shown = useSelector(({ planning: { item, planningData } }: RootState) =>
    getUpdatedData(name, params.item, item, isPlaceOfTrips, planningData?.places),
  );
  const places = useSelector(({ planning }: RootState) => getPlacesUnderSelection(planning, isPlaceOfTrips));
  const isReloadRequired = useSelector(({ planning }: RootState) => planning.isReloadRequired);
  const placeIndex = getPlaceIndex(places, shown);

  useCloseWhenGone(!shown, navigation);
  useSelectedPlace(placeIndex);
  useEffect(() => {
    if (!isReloadRequired) return;
    navigation.popTo(PageNames.PlanningPage);
    dispatch(planningActions.setReloadRequired(false));
  }, [dispatch, navigation, isReloadRequired]);
  const goBack = useCallback(() => {
    const { pageHeaderTitle } = store.getState().planning;
    planningNavigationHandlers.onPressBackButtonPlaceOfTripsBlock(
      navigation,
      name,
      dispatch,
      pageHeaderTitle,
    );
  }, [dispatch, navigation, name, store]);

  if (!shown) return null;
  return (
    <View testID="childContainerMainView" style={[styles.page, { backgroundColor: paper }]}>
      <HeaderBarHandler
        isNested
        overruleDefaultGoBack
        navigation={navigation}
        title={shown.Displaytext}
        onGoBack={goBack}
      />
      <Divider testID="Divider" />
      <RestsWhileCovered>
        <ItemContent key={shown.PlanningId} {...{ name, shown, places, placeIndex, isPlaceOfTrips }} />
      </RestsWhileCovered>
    </View>
  );
}

interface ItemContentProps {
  name: ItemPageName;
  shown: ShownItem;
  places: readonly PlaceTreeItem[];
  /** -1 on the page of a trip. */
  placeIndex: number;
  isPlaceOfTrips: boolean;
}

const ItemContent = memo(function ItemContent({
  name,
  shown,
  places,
  placeIndex,
  isPlaceOfTrips,
}: ItemContentProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isTablet = useIsTablet();
  const isMapDrawn = useSelector(({ planning }: RootState) => planning.refreshMapView);
  const [tabIndex, setTabIndex] = useState(0);
  const [isMapFull, setMapFull] = useState(false);

  const list = getListDataForTab(name, shown);
  const { variant, onScroll } = useFabVariant(tabIndex > 0 && isTrip(shown));
  const tabNames = useSelector(
    ({ planning }: RootState) => getTabNames(name, shown, list, planning.tripId, planning.placesOfTripsId, t),
    shallowEqual,
  );
  const markers = getPlacesGeoLocation(places).filter(({ id }) => placeIndex === -1 || id === placeIndex);
  const hasFab = !isTablet && markers.length > 0;
  const map = isTablet && markers.length > 0 && (
    <TabletMapView
      locationsForMap={markers}
      selectedId={placeIndex}
      isPlaceOfTrips={isPlaceOfTrips}
      isFullScreen={isMapFull}
      fullScreenIconPress={() => setMapFull(!isMapFull)}
    />
  );
  if (map && isMapFull) return map;

  const selectTab = (index: number) => {
    setTabIndex(index);
    dispatch(planningActions.iconUpdateOnProgressAction(0));
  };
  return (
    <>
      <StickyTabScrollView
        onScroll={onScroll}
        contentContainerStyle={hasFab && roomForFab}
        viewToHide={
          <>
            {isMapDrawn && map}
            <ItemHeader page={name} item={shown} placeIndex={placeIndex} />
          </>
        }
        viewToStick={
          tabNames.length > 1 ? (
            <Tabs
              testID="TabsID"
              buttons={tabNames}
              selectedIndex={tabIndex}
              aligned={isTablet}
              onPress={selectTab}
            />
          ) : (
            <>
              <Divider />
              <Typography testID={`TabsName_${tabNames[0]}`} variant="h6" style={styles.onlyTab}>
                {tabNames[0]}
              </Typography>
            </>
          )
        }
      >
        {tabIndex > 0 && list.length > 0 ? (
          <PlanningListBlock rows={list} isPlaceOfTrips={isPlaceOfTrips} />
        ) : (
          <InfoBlock current={shown} />
        )}
      </StickyTabScrollView>
      {hasFab && (
        <PlanningFab
          variant={variant}
          title={shown.Displaytext ?? ''}
          map={{ componentType: name, navigationPropData: shown, isPlaceOfTrips }}
        />
      )}
    </>
  );
});

/** The header scrolls away with the content; the tabs stay at the top. */
function StickyTabScrollView({
  viewToHide,
  viewToStick,
  children,
  ...props
}: ScrollViewProps & { viewToHide: ReactNode; viewToStick: ReactNode }) {
  const { paper } = useTheme().colors.palette.background;
  return (
    <ScrollView
      {...props}
      stickyHeaderIndices={[1]}
      bounces={false}
      overScrollMode="never"
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={50}
    >
      <View>{viewToHide}</View>
      <View testID="childContainerView_1" style={{ backgroundColor: paper }}>
        {viewToStick}
      </View>
      <View>{children}</View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  onlyTab: { marginHorizontal: 16, marginVertical: 12 },
});
