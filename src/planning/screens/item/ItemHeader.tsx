import { Typography } from 'component-kit/basics/Typography';
import { fittingText } from 'component-kit/layout/fittingText';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import type { PlaceTreeItem, TripTreeItem } from '@/planning/data/PlanningTree';
import { renderHelperTextForPlacesOfTripBlock } from '../alerts/PlanningHelperAlert';
import { PlaceLetter, PlanItemDateTime, PlannedActivity, StatusChip } from '../lists/itemMarks';
import {
  getProgressOf,
  isPlace,
  isStartNavigateRequired,
  isTrip,
  type ShownItem,
} from '../planningPageUtilities';
import type { ItemPageName, OpenedItem } from '../planningRoutes';
import { PlanActionButtonBlock, useItemButton } from '../start/PlanActionButtonBlock';

interface ItemHeaderProps {
  page: ItemPageName;
  item: ShownItem;
  placeIndex: number;
}

/** The name of the item, its buttons, and the hint if the driver cannot go on. */
export function ItemHeader({ page, item, placeIndex }: ItemHeaderProps) {
  const isTablet = useIsTablet();
  const { PlanningId, ParentId }: OpenedItem = item;
  const hasButtons = useSelector(({ planning }: RootState) =>
    isStartNavigateRequired(
      page,
      PlanningId,
      ParentId,
      planning.tripId,
      getProgressOf({ ParentId }, planning),
    ),
  );
  return (
    <>
      <View testID="childContainer" style={[styles.block, isTablet && styles.sideBySide]}>
        <View testID="wrapperListContent" style={[styles.texts, isTablet && styles.fill]}>
          <PlanDetailTitle item={item} placeIndex={placeIndex} />
          {(isTrip(item) || isPlace(item)) && <PlanItemDateTime dataItem={item} />}
        </View>
        {hasButtons && <PlanActionButtonBlock item={item} />}
      </View>
      {renderHelperTextForPlacesOfTripBlock(item)}
    </>
  );
}

function PlanDetailTitle({ item, placeIndex }: Omit<ItemHeaderProps, 'page'>) {
  if (isTrip(item)) return <TripTitle trip={item} />;
  if (isPlace(item)) return <PlaceTitle place={item} index={placeIndex} />;
  return (
    <Typography variant="h6" style={fittingText.inColumn}>
      {item.Displaytext}
    </Typography>
  );
}

function TripTitle({ trip }: { trip: TripTreeItem }) {
  const { chipState } = useItemButton(trip);
  return (
    <View testID="busyChipAnchor" style={[styles.title, styles.wrapping]}>
      <Typography variant="h6" style={styles.name}>
        {trip.Displaytext}
      </Typography>
      {chipState && <StatusChip isCompleted={false} />}
    </View>
  );
}

function PlaceTitle({ place, index }: { place: PlaceTreeItem; index: number }) {
  const { chipState, isCompleted } = useItemButton(place);
  return (
    <>
      <View style={styles.title}>
        <PlaceLetter place={place} index={index} />
        <Typography variant="h6" style={styles.name}>
          {place.Displaytext}
        </Typography>
      </View>
      <PlannedActivity place={place} hasChip={chipState} isCompleted={isCompleted} />
    </>
  );
}

const styles = StyleSheet.create({
  block: { padding: 16, paddingBottom: 12, gap: 12 },
  sideBySide: { flexDirection: 'row', alignItems: 'flex-start' },
  texts: { gap: 4, alignItems: 'flex-start' },
  fill: { flex: 1, minWidth: 0 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8, maxWidth: '100%' },
  // The chip keeps its width beside a long name.
  wrapping: { flexWrap: 'wrap' },
  name: { flexShrink: 1, minWidth: 0 },
});
