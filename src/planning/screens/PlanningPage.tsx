import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { useTheme } from 'component-kit/themes/useTheme';
import { type ReactElement, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useIsTablet } from '@/core/device/useIsTablet';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import type { RootState } from '@/core/store/storeTypes';
import {
  isAllPlanningItemsCompleted,
  isPlaceCompleted,
  isTripCompleted,
} from '@/planningstore/planningStatusPredicates';
import type { PlaceTreeItem, TripTreeItem } from '../data/PlanningTree';
import { PlanningHelperAlert } from './alerts/PlanningHelperAlert';
import { getHelperForPlanningPage } from './alerts/planningHelperTextRules';
import { GridRow, InfoPreviewContext, InfoPreviewSwitch, inRows, usePlaceColumns } from './lists/listLayout';
import { PlaceListItem } from './lists/PlaceListItem';
import { TripListItem } from './lists/TripListItem';
import { PlanningFab, roomForFab, useFabVariant } from './map/PlanningFab';
import { getPlacesGeoLocation } from './map/placeMarkers';
import { usePlanningProgress, useSelectedPlace } from './pageHooks';
import type { PlanningNavigation } from './planningRoutes';
import { PlaceStartDialogs } from './start/PlaceStartDialogs';
import { usePlanningUpkeep } from './usePlanningUpkeep';

/** With its position in the planning, which stays when those before it are done. */
interface Listed<Item> {
  item: Item;
  index: number;
}

const listed = <Item,>(items: readonly Item[] = []): Listed<Item>[] =>
  items.map((item, index) => ({ item, index }));

/** The trips of the driver, and the places that belong to none. It stays open beneath the other pages of the planning. */
export function PlanningPage({ navigation }: { navigation: PlanningNavigation }) {
  const t = useTranslate();
  const { paper } = useTheme().colors.palette.background;
  const { trips, places } = useSelector(({ planning }: RootState) => planning.planningData) ?? {};
  const { tripId, placeId } = usePlanningProgress();
  usePlanningUpkeep();
  useSelectedPlace(-1);

  const openTrips = listed(trips).filter(({ item }) => !isTripCompleted(item.PlanningId, tripId));
  const openPlaces = listed(places).filter(({ item }) => !isPlaceCompleted(item.PlanningId, placeId));
  // What is done may have left the planning already, so only the open items are counted.
  const isAllDone = isAllPlanningItemsCompleted(
    trips && openTrips.length,
    places && openPlaces.length,
    {},
    {},
  );
  return (
    <View testID="planningPage" style={[styles.page, { backgroundColor: paper }]}>
      <HeaderBarHandler navigation={navigation} title={t('pagesNames.planning', 'Planning')} />
      <Divider />
      {openTrips.length + openPlaces.length > 0 ? (
        <OpenItems trips={openTrips} places={openPlaces} />
      ) : (
        <NothingToDo isAllDone={isAllDone} />
      )}
      <PlaceStartDialogs />
    </View>
  );
}

function OpenItems({ trips, places }: { trips: Listed<TripTreeItem>[]; places: Listed<PlaceTreeItem>[] }) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  const [showsComments, setShowsComments] = useState(false);
  const { variant, onScroll } = useFabVariant();
  const { columns, onLayout } = usePlaceColumns();
  const hasMap = !isTablet && getPlacesGeoLocation(places.map(({ item }) => item)).length > 0;

  const tripRows = [
    <Heading
      key="trips"
      text={t('planningPage.tripTitle', 'Planned trips ({{length}})', { length: trips.length })}
    />,
    ...trips.map(({ item, index }, row) => (
      <TripListItem key={item.PlanningId} tripItem={item} index={index} showDivider={row > 0} />
    )),
  ];
  const placeRows = [
    <View key="places">
      {trips.length > 0 && <Divider variant="dashed" />}
      <Heading
        text={t('planningPage.placeTitle', 'Planned places ({{length}})', { length: places.length })}
      />
      <PlanningHelperAlert choose={getHelperForPlanningPage} />
      <InfoPreviewSwitch value={showsComments} onChange={setShowsComments} />
    </View>,
    ...inRows(places, columns).map((cells) => (
      <GridRow key={`place ${cells[0]?.item.PlanningId}`} columns={columns}>
        {cells.map(({ item, index }) => (
          <PlaceListItem key={item.PlanningId} placeItem={item} index={index} />
        ))}
      </GridRow>
    )),
  ];
  const rows: ReactElement[] = [
    ...(trips.length > 0 ? tripRows : []),
    ...(places.length > 0 ? placeRows : []),
  ];
  return (
    <InfoPreviewContext value={showsComments}>
      <FlatList
        data={rows}
        keyExtractor={({ key }) => String(key)}
        renderItem={({ item }) => item}
        bounces={false}
        onLayout={onLayout}
        onScroll={onScroll}
        contentContainerStyle={hasMap && roomForFab}
      />
      {hasMap && (
        <PlanningFab
          variant={variant}
          title={t('pagesNames.planning', 'Planning')}
          map={{ componentType: PageNames.PlanningPage, isPlaceOfTrips: false }}
        />
      )}
    </InfoPreviewContext>
  );
}

function NothingToDo({ isAllDone }: { isAllDone: boolean }) {
  const t = useTranslate();
  return (
    <>
      <Heading text={t('planningPage.noItemTitle', 'Planned items (0)')} />
      <View style={styles.empty}>
        {isAllDone ? (
          <EmptyState
            icon={<Icon>assignment-turned-in</Icon>}
            color="success"
            title={t('planningPage.emptyStateMessage.title.allDone', 'All items completed!')}
            subtitle={t(
              'planningPage.emptyStateMessage.subtitle.allDone',
              'Currently no items scheduled for you',
            )}
          />
        ) : (
          <EmptyState
            icon={<Icon>event-note</Icon>}
            color="info"
            title={t('planningPage.emptyStateMessage.title.noItems', 'No planning')}
            subtitle={t('planningPage.emptyStateMessage.subtitle.noItems', 'No planning items received yet')}
          />
        )}
      </View>
    </>
  );
}

function Heading({ text }: { text: string }) {
  return (
    <Typography variant="h6" style={styles.heading}>
      {text}
    </Typography>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  heading: { margin: 16, marginBottom: 8 },
  empty: { flex: 1, justifyContent: 'center' },
});
