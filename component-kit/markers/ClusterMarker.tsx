/*
 * Draws a count inside two nested circles, with an optional label centred below. The circles and
 * the label take their look from theme functions.
 */
import { StyleSheet, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface ClusterMarkerProps extends ElementNames {
  /** The number of markers at this position. */
  counter: number | string;
  label?: string;
  /**
   * Handed to the theme's `innerCircle` as it is, even when undefined.
   */
  innerCircleBorderColor?: string;
}

export function ClusterMarker({ counter, label, innerCircleBorderColor, ...names }: ClusterMarkerProps) {
  const theme = useTheme();
  const { ClusterMarker: styles } = theme;
  // A count of 0 or an empty string leaves the circle empty, while the string "0" is written. The
  // conditions end in null because a bare 0 or empty string would otherwise land in a view outside
  // a text.
  return (
    <View {...elementNames(names)} style={ownStyles.column}>
      <View style={styles.outerCircle(theme)}>
        <View style={styles.innerCircle(theme, innerCircleBorderColor)}>
          {counter ? <Typography variant="body1Bold">{String(counter)}</Typography> : null}
        </View>
      </View>
      {label ? (
        <Typography variant="body1Bold" style={styles.label(theme)}>
          {label}
        </Typography>
      ) : null}
    </View>
  );
}

const ownStyles = StyleSheet.create({ column: { alignItems: 'center' } });
