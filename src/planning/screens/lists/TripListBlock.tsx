import { useNavigation } from '@react-navigation/native';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Avatar } from 'component-kit/indicators/Avatar';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { TripTreeItem } from '@/planning/data/PlanningTree';
import { PlanningLevels } from '@/planningstore/PlanningLevels';
import { isTripInProgress } from '@/planningstore/planningStatusPredicates';
import { planningNavigationHandlers } from '../planningNavigationHandlers';
import { countDonePlaces } from '../planningPageUtilities';
import type { PlanningNavigation } from '../planningRoutes';
import { PlanItemDateTime, PlanUpdatedBadge, StatusChip } from './itemMarks';
import { ListRow } from './listLayout';

/** Selects its trip from the state, so that a step in one trip does not redraw the whole list. */
export function TripListBlock({ planningId, showDivider }: { planningId: number; showDivider: boolean }) {
  const isMeant = ({ PlanningId }: TripTreeItem) => PlanningId === planningId;
  const trip = useSelector(({ planning }: RootState) => planning.planningData?.trips?.find(isMeant));
  const index = useSelector(
    ({ planning }: RootState) => planning.planningData?.trips?.findIndex(isMeant) ?? -1,
  );
  return trip && <TripListItem tripItem={trip} index={index} showDivider={showDivider} />;
}

interface TripListItemProps {
  tripItem: TripTreeItem;
  index: number;
  showDivider: boolean;
}

const TripListItem = memo(function TripListItem({ tripItem, index, showDivider }: TripListItemProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useNavigation<PlanningNavigation>();
  const { PlanningId, Displaytext, Places } = tripItem;
  const isRunning = useSelector(({ planning }: RootState) => isTripInProgress(PlanningId, planning.tripId));
  const done = useSelector(({ planning }: RootState) =>
    countDonePlaces(tripItem, planning.tripId, planning.placesOfTripsId),
  );
  return (
    <>
      {showDivider && <Divider />}
      <ListRow
        testID={`trip_${PlanningId}`}
        mark={<Avatar size={40} icon={{ name: 'local-shipping' }} />}
        onPress={() =>
          planningNavigationHandlers.onPressTripItemAction(dispatch, navigation, tripItem, index)
        }
      >
        <View style={styles.title}>
          <Typography variant="body1Bold" style={styles.name}>
            {Displaytext}
          </Typography>
          {isRunning && <StatusChip isCompleted={false} />}
          <PlanUpdatedBadge planType={PlanningLevels.Trip} planId={PlanningId} />
        </View>
        <PlanItemDateTime dataItem={tripItem} />
        <Typography variant="body2">
          {t('planningPage.tripListItemInfo', '{{done}} of {{length}} places done', {
            done,
            length: Places.length,
          })}
        </Typography>
      </ListRow>
    </>
  );
});

const styles = StyleSheet.create({
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, maxWidth: '100%' },
  name: { flexShrink: 1, minWidth: 0 },
});
