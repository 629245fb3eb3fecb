/*
 * Draws an unselected vehicle as a round mark with a car and a smaller badge circle in the upper
 * left corner. The shapes form one SVG drawing, and the badge symbol is laid over it in the same
 * units.
 */
import { Circle } from 'react-native-svg';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { CarShape } from './CarShape';
import { MarkerCanvas } from './MarkerCanvas';
import type { MarkerProps } from './MarkerProps';
import { MarkerSpot } from './MarkerSpot';

const field = { width: 38, height: 45 };

/** The current position of the vehicle. */
export function VehicleMark({
  size = 'small',
  markerBackgroundColor,
  iconColor,
  statusBackgroundColor,
  statusIconColor,
}: MarkerProps) {
  const { Marker: styles, colors } = useTheme();
  const { palette } = colors;
  const drawing = (
    <>
      <Circle cx={19} cy={20.2168} r={14} fill={markerBackgroundColor ?? palette.primary.main} />
      <CarShape x={10.8} y={15.9} scale={0.56} color={iconColor ?? palette.info.contrastText} />
      <Circle cx={8} cy={8} r={8} fill={statusBackgroundColor ?? palette.text.primary} />
    </>
  );
  // The symbol's spot is 16 units wide from x = 0, so its middle falls on the badge circle's cx of
  // 8, unless the theme's position brings its own x.
  return (
    <MarkerCanvas
      box={(styles.sizes[size] ?? styles.sizes.small).dynamic.default}
      field={field}
      drawing={drawing}
    >
      <MarkerSpot
        field={field}
        at={{ x: 0, ...styles.unselectedIconPosition }}
        size={{ width: 16, height: 13 }}
      >
        <Icon type="material" size={10} color={statusIconColor ?? palette.background.paper}>
          near-me
        </Icon>
      </MarkerSpot>
    </MarkerCanvas>
  );
}
