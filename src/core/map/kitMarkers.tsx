import { ClusterMarker } from 'component-kit/markers/ClusterMarker';
import { pinTip } from 'component-kit/markers/MarkerPin';
import { useTheme } from 'component-kit/themes/useTheme';
import type { MapClusters, MapMarker } from '@/platform/map/mapTypes';

/** For a marker that shows the kit's pin: puts the tip on the position, whatever label hangs beneath. */
export function pinAnchor(selected = false): Pick<MapMarker, 'anchor' | 'offset'> {
  const { x, y } = pinTip('medium', selected);
  return { anchor: 'top', offset: [-x, -y] };
}

/** Clusters in the kit's look, for the `clusters` of a map. */
export function useKitClusters(onPress?: MapClusters['onPress'], borderColor?: string): MapClusters {
  const { palette } = useTheme().colors;
  return {
    render: (count) => <ClusterMarker counter={count} innerCircleBorderColor={borderColor} />,
    zIndex: 3,
    lineColor: palette.primary.main,
    onPress,
  };
}
