/*
 * Draws a filled circle on a `MarkerCanvas` and lays the icon over it in a `MarkerSpot` that
 * receives the bearing. Only the icon is turned; the circle stays as it is.
 */
import { isValidElement } from 'react';
import { View } from 'react-native';
import { Circle } from 'react-native-svg';
import { useTheme } from '../themes/useTheme';
import { copyElement } from '../utils/copyElement';
import { MarkerCanvas } from './MarkerCanvas';
import type { MarkerProps } from './MarkerProps';
import { MarkerSpot } from './MarkerSpot';

/**
 * The canvas and the spot must get the same field, as the coordinates of both refer to it.
 */
const field = { width: 63, height: 80 };

/** The icon, turned to the direction of the vehicle. */
export function HeadingMark({ icon, markerBackgroundColor, strokeColor, bearing = 0 }: MarkerProps) {
  const { Marker: styles, colors } = useTheme();
  const fill = markerBackgroundColor ?? colors.palette.primary.main;
  // The spot starts at 20 and is 24 wide, so its middle is 32, the centre of the circle. An icon
  // that is not an element, such as a letter, is left out.
  return (
    <View style={styles.markerViewStyle}>
      <MarkerCanvas
        box={styles.navigation}
        field={field}
        outline={strokeColor}
        drawing={<Circle cx={32} cy={32} r={24} fill={fill} />}
      >
        <MarkerSpot field={field} at={{ x: 20, y: 20 }} size={{ width: 24, height: 24 }} rotation={bearing}>
          {isValidElement(icon) &&
            copyElement(icon, {
              containerStyle: styles.iconContainerStyle,
              color: colors.palette.info.contrastText,
            })}
        </MarkerSpot>
      </MarkerCanvas>
    </View>
  );
}
