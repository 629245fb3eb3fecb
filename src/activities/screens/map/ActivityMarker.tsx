import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Marker } from 'component-kit/markers/Marker';
import { useTheme } from 'component-kit/themes/useTheme';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { activitySelectionList } from '@/activities/data/activitySelectionList';
import { getActivityName } from '@/activities/history/activityNames';
import { getAssetName } from '@/activities/history/knownPlaces';
import { isDrive, type Selection } from './drivenRoutes';

interface ActivityMarkerProps {
  activity: Selection;
  selected: boolean;
  /** The direction of the vehicle in degrees; -1 when it is unknown. */
  heading: number;
}

/** The marker of an activity on the map: a pin, or an arrow for a vehicle that is driving. */
export const ActivityMarker = memo(({ activity, selected, heading }: ActivityMarkerProps) => {
  const t = useTranslate();
  const { icon: colors, decorative } = useTheme().colors.tokens;
  // The icons are found by the English names.
  const kind = getActivityName(activity, (_key, english) => english).toLowerCase();
  const entry = activitySelectionList.find(({ activityName }) => activityName.toLowerCase() === kind);
  const common = { size: 'medium', iconColor: colors.contrast } as const;

  if (isDrive(activity) && !activity.endTime && !selected) {
    return (
      <Marker
        {...common}
        isNavigation
        icon={<Icon type="icomoon">navigation</Icon>}
        bearing={activity.heading ?? Math.max(heading, 0)}
        label={getAssetName(activity.assetId)}
        markerBackgroundColor={colors.success}
        strokeColor="none"
      />
    );
  }
  const icon = <Icon type={entry?.iconType}>{entry?.icon ?? 'watch-later'}</Icon>;
  if (selected) return <Marker {...common} selected icon={icon} label={getActivityName(activity, t)} />;
  const background = { driving: colors.success, standstill: colors.warning }[kind] ?? decorative.purple;
  return <Marker {...common} icon={icon} markerBackgroundColor={background} strokeColor="none" />;
});

/** An arrow that shows the direction of a route. */
export const DirectionMark = memo(({ heading, color }: { heading?: number | null; color: string }) => {
  const turn = typeof heading === 'number' ? heading - 90 : 0;
  const transform = [{ rotate: `${turn}deg` }];
  return (
    <View testID="directionMark" style={[styles.direction, { transform }]}>
      <Icon size={32} color={color}>
        chevron-right
      </Icon>
    </View>
  );
});

const styles = StyleSheet.create({ direction: { padding: 6 } });
