import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { useTheme } from 'component-kit/themes/useTheme';
import { type ReactElement, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageNames } from '@/core/pages/PageNames';
import { RestsWhileCovered } from '@/core/pages/RestsWhileCovered';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import {
  isAllPlanningItemsCompleted,
  isPlaceCompleted,
  isTripCompleted,
} from '@/planningstore/planningStatusPredicates';
import type { PlaceTreeItem } from '../data/PlanningTree';
import { renderHelperTextForPlanningPage, renderHelperTextWithoutPlaces } from './alerts/PlanningHelperAlert';
import { GridRow, InfoPreviewContext, InfoPreviewSwitch, inRows, usePlaceColumns } from './lists/listLayout';
import { PlaceListItem } from './lists/PlaceListItem';
import { TripListBlock } from './lists/TripListBlock';
import { PlanningFab, roomForFab, useFabVariant } from './map/PlanningFab';
import { getPlacesGeoLocation } from './map/placeMarkers';
import { PlanningUpkeep } from './PlanningUpkeep';
import type { PlanningNavigation } from './planningRoutes';
import { PlaceStartDialogs } from './start/PlaceStartDialogs';

const getOpenTripIds = ({ planning: { planningData, tripId } }: RootState) =>
  planningData?.trips?.map(({ PlanningId }) => PlanningId).filter((id) => !isTripCompleted(id, tripId));

const getOpenPlaces = ({ planning: { planningData, placeId } }: RootState) =>
  planningData?.places?.filter(({ PlanningId }) => !isPlaceCompleted(PlanningId, placeId));

/** The driver's trips and free places. The page stays open beneath the others of the planning. */
export function PlanningPage({ navigation }: { navigation: PlanningNavigation }) {
  const t = useTranslate();
  const { paper } = useTheme().colors.palette.background;
  const tripIds = useSelector(getOpenTripIds, shallowEqual);
  const places = useSelector(getOpenPlaces, shallowEqual);
  // Finished items may have left the planning already, so only the open ones are counted.
  const isAllDone = isAllPlanningItemsCompleted(tripIds?.length, places?.length, {}, {});
  return (
    <View testID="planningPage" style={[styles.page, { backgroundColor: paper }]}>
      <HeaderBarHandler navigation={navigation} title={t('pagesNames.planning', 'Planning')} />
      <Divider />
      {!places?.length && renderHelperTextWithoutPlaces()}
      {tripIds?.length || places?.length ? (
        <RestsWhileCovered>
          <OpenItems tripIds={tripIds ?? []} places={places ?? []} />
        </RestsWhileCovered>
      ) : (
        <NothingToDo isAllDone={isAllDone} />
      )}
      <PlaceStartDialogs />
      <PlanningUpkeep />
    </View>
  );
}

function OpenItems({ tripIds, places }: { tripIds: readonly number[]; places: readonly PlaceTreeItem[] }) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  // The position among all places, so that a place keeps its letter when others are done.
  const allPlaces = useSelector(({ planning }: RootState) => planning.planningData?.places) ?? [];
  const [showsComments, setShowsComments] = useState(false);
  const { variant, onScroll } = useFabVariant(places.length > 0);
  const { columns, onLayout } = usePlaceColumns();
  const hasMap = !isTablet && getPlacesGeoLocation(places).length > 0;

  const tripRows = [
    <Heading
      key="trips"
      text={t('planningPage.tripTitle', 'Planned trips ({{length}})', { length: tripIds.length })}
    />,
    ...tripIds.map((id, row) => <TripListBlock key={id} planningId={id} showDivider={row > 0} />),
  ];
  const placeRows = [
    <View key="places">
      {tripIds.length > 0 && <Divider variant="dashed" />}
      <Heading
        text={t('planningPage.placeTitle', 'Planned places ({{length}})', { length: places.length })}
      />
      {renderHelperTextForPlanningPage()}
      <InfoPreviewSwitch value={showsComments} onChange={setShowsComments} />
    </View>,
    ...inRows(places, columns).map((cells) => (
      <GridRow key={`place ${cells[0]?.PlanningId}`} columns={columns}>
        {cells.map((item) => (
          <PlaceListItem key={item.PlanningId} placeItem={item} index={allPlaces.indexOf(item)} />
        ))}
      </GridRow>
    )),
  ];
  const rows: ReactElement[] = [
    ...(tripIds.length > 0 ? tripRows : []),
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
