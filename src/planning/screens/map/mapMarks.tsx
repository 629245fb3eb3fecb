import { Icon } from 'component-kit/icons/Icon';
import { ClusterMarker } from 'component-kit/markers/ClusterMarker';
import { Marker } from 'component-kit/markers/Marker';
import { useTheme } from 'component-kit/themes/useTheme';
import Svg, { Circle, Defs, LinearGradient, Polygon, Stop } from 'react-native-svg';
import { alphabetsForIcons } from '@/planning/data/planningConstants';
import type { MapClusters, MapMarker, MapPosition } from '@/platform/map/mapTypes';
import type { PlaceMarker } from './placeMarkers';

/** Markers of a higher layer cover those of a lower one. */
export const layers = { driver: 1, places: 2, clusters: 3, givenPlace: 4 } as const;

/** Margins for the places at the edges: a pin stands with its tip on the position. */
export const roomForPins = { top: 56, right: 24, bottom: 8, left: 24 };

export const placeClusters: MapClusters = {
  render: (count) => <ClusterMarker counter={count} innerCircleBorderColor="#ffffff" />,
  zIndex: layers.clusters,
  lineColor: '#000000',
};

interface PinProps {
  marker: PlaceMarker;
  letterShift: number;
  isSelected: boolean;
}

export function getPin(
  props: PinProps,
  more: Pick<MapMarker, 'zIndex' | 'isClustered' | 'onPress'>,
): MapMarker {
  const { planId, lat, lon } = props.marker;
  return {
    id: `place ${planId}`,
    testID: `pin_${planId}`,
    position: { latitude: lat, longitude: lon },
    anchor: 'bottom',
    content: <PlanMapMarker {...props} />,
    ...more,
  };
}

function PlanMapMarker({ marker: { id, isBusy, isCompleted }, letterShift, isSelected }: PinProps) {
  const { warning } = useTheme().colors.palette;
  return (
    <Marker
      variant="static"
      size="medium"
      selected={isSelected}
      icon={alphabetsForIcons[id + letterShift]}
      showStatus={isBusy || isCompleted}
      {...(isBusy && {
        statusIcon: <Icon>play-arrow</Icon>,
        statusIconColor: warning.contrastText,
        statusBackgroundColor: warning.main,
      })}
    />
  );
}

/**
 * The rotation of the wedge in degrees, clockwise. Without rotation it points to the right, although the name is LEFT.
 */
const DIRECTION = { UP: '-95', DOWN: '95', RIGHT: '180', LEFT: '0' } as const;

const leastMove = 0.00001;

/** The wedge points in the main direction from which the driver has come. */
function getRotation(from: MapPosition | undefined, to: MapPosition): string {
  if (!from) return DIRECTION.LEFT;
  const [north, east] = [to.latitude - from.latitude, to.longitude - from.longitude];
  if (Math.abs(north) > Math.max(Math.abs(east), leastMove)) return north > 0 ? DIRECTION.UP : DIRECTION.DOWN;
  return east < -leastMove ? DIRECTION.RIGHT : DIRECTION.LEFT;
}

export function CurrentLocationArrow({
  previousLoc,
  currentLoc,
}: {
  previousLoc?: MapPosition;
  currentLoc: MapPosition;
}) {
  const { info, primary, background } = useTheme().colors.palette;
  return (
    <Svg width={38} height={45} viewBox="0 0 38 45">
      <Defs>
        <LinearGradient id="heading" x1="0" y1="10" x2="10" y2="1">
          <Stop offset="0" stopColor={info.main} stopOpacity={0.2} />
          <Stop offset="1" stopColor={info.light} stopOpacity={0.15} />
        </LinearGradient>
      </Defs>
      <Polygon
        points="20,20 50,-10 150,50"
        fill="url(#heading)"
        transform={`rotate(${getRotation(previousLoc, currentLoc)} 20 20)`}
      />
      <Circle cx={20} cy={20} r={8} fill={primary.main} stroke={background.paper} strokeWidth={2} />
    </Svg>
  );
}
