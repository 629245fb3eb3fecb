/*
 * Puts the map on a page of its own, under a header and with a date picker laid over it. The
 * selected activity comes from the store and fills a panel at the bottom, which takes its height
 * from the map and vanishes when nothing is selected. The header's back action and the list button
 * share one way back, which also tidies up the selection and the picker.
 */
import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { activityActions } from '@/activities/state/activityActions';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import { MapFabButton } from '@/core/map/MapFabButton';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import type { PageProps } from '@/core/pages/pageRegistry';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { closeDatePicker } from '../map/activityMapHelper';
import { ActivityDateRangePicker } from './ActivityDateRangePicker';
import { ActivityLine, VehicleLine } from './activityLines';
import { DriverActivityMapView } from './DriverActivityMapView';
import { useDurationTicker } from './useDurationTicker';

/** The map of the older platform's history over the whole page, with the selected activity below it. */
export function DriverActivityMapviewPage({ navigation }: Pick<PageProps, 'navigation'>) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isTablet = useIsTablet();
  const { background } = useTheme().colors.palette;
  const selected = useSelector(({ activityReducer }: RootState) => activityReducer.selectedActivity);
  useDurationTicker();

  // Clears the selection before the page changes, so the list opens without a highlighted row.
  // Calling selectActivity without an argument is what clears it, and this is skipped when nothing
  // is selected. The header gets this function in place of its default, since leaving means
  // showing another page id, not popping a navigation screen.
  const backToList = () => {
    if (selected) dispatch(activityActionThunks.selectActivity());
    dispatch(closeDatePicker());
    dispatch(
      activityActions.setVisiblePageId(PageIds.DriverActivityHistory, PageNames.DriverActivityHistory),
    );
  };
  return (
    <View style={[styles.fill, { backgroundColor: background.paper }]}>
      <HeaderBarHandler
        navigation={navigation}
        title={t('pagesNames.activitiesHistory', 'Activities history')}
        isNested
        overruleDefaultGoBack
        onGoBack={backToList}
      />
      <View style={styles.fill}>
        <DriverActivityMapView />
        {!isTablet && (
          <MapFabButton
            variant="extended"
            icon="menu"
            text={t('driverActivityMapPage.fab', 'View list')}
            onPress={backToList}
          />
        )}
      </View>
      {selected && (
        <View testID="activityPanel">
          <VehicleLine plate={`${selected.vehicle?.licensePlate ?? ''} `} activity={selected} />
          <Divider />
          <View style={styles.activity}>
            <ActivityLine activity={selected} />
          </View>
        </View>
      )}
      <View style={styles.overMap}>
        <ActivityDateRangePicker />
      </View>
    </View>
  );
}

/**
 * The layer over the map lets touches through wherever the picker is not, because of box-none.
 * Without that, the map could not be dragged or pressed beneath it. The width is capped at 440, so
 * on wide screens it covers one side only.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  activity: { flexDirection: 'row' },
  // As high as the page, for the calendar that opens in it: Android ignores presses outside the parent.
  overMap: { ...StyleSheet.absoluteFill, maxWidth: 440, pointerEvents: 'box-none' },
});
