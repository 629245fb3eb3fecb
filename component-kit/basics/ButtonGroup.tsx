/*
 * Draws a row of segments that behave as radio buttons. The group keeps no selection itself: a
 * press only reports its index, and the mark moves when the parent passes a new `selectedIndex`.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import { pressBySpace } from '../touch/pressBySpace';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { Typography } from './Typography';

export interface ButtonGroupProps extends ElementNames {
  /** Labels, or records with a function that renders the segment. */
  buttons?: readonly (string | { element: () => ReactNode })[];
  /**
   * Counts from 0. When it is left out or matches no segment, none is marked.
   */
  selectedIndex?: number;
  /** Also called for the segment that is selected already. */
  onPress?: (index: number) => void;
  containerStyle?: StyleProp<ViewStyle>;
  /**
   * Comes last on the Pressable, so a background set here also covers the selected and the pressed
   * colour.
   */
  buttonStyle?: StyleProp<ViewStyle>;
  /**
   * Goes on the View around each segment, which holds its share of the width and the dividing
   * line.
   */
  buttonContainerStyle?: StyleProp<ViewStyle>;
}

export function ButtonGroup({
  buttons = [],
  selectedIndex,
  onPress,
  containerStyle,
  buttonStyle,
  buttonContainerStyle,
  ...names
}: ButtonGroupProps) {
  const { tokens } = useTheme().colors;
  // The styles below set only border widths. This one colour serves both the frame and the
  // dividing lines.
  const border = { borderColor: tokens.border.secondary.default };
  // Segments are keyed by index, so state inside a rendered segment belongs to its place and not
  // to its label. `pressBySpace` gets the same callback as `onPress`, so both report the same
  // index.
  return (
    <View
      {...elementNames(names)}
      role="radiogroup"
      style={[styles.group, { backgroundColor: tokens.surface.default }, border, containerStyle]}
    >
      {buttons.map((button, index) => (
        <View key={index} style={[styles.container, index > 0 && styles.next, border, buttonContainerStyle]}>
          <Pressable
            role="radio"
            aria-checked={index === selectedIndex}
            onPress={() => onPress?.(index)}
            {...pressBySpace(() => onPress?.(index))}
            style={({ pressed }) => [
              styles.segment,
              index === selectedIndex && { backgroundColor: tokens.interactive.active.focus },
              pressed && { backgroundColor: tokens.surface.active },
              buttonStyle,
            ]}
          >
            {typeof button === 'string' ? (
              <Typography variant="body1Semibold" style={styles.label}>
                {button}
              </Typography>
            ) : (
              button.element()
            )}
          </Pressable>
        </View>
      ))}
    </View>
  );
}

/**
 * Only segments after the first have a start border, so three segments have two lines between
 * them. The hidden overflow cuts their backgrounds to the rounded corners of the frame.
 */
const styles = StyleSheet.create({
  group: { flexDirection: 'row', borderWidth: 1, borderRadius: 4, overflow: 'hidden' },
  container: { flex: 1 },
  next: { borderStartWidth: 1 },
  segment: { flexGrow: 1, minHeight: 44, padding: 8, alignItems: 'center', justifyContent: 'center' },
  label: { maxWidth: '100%', textAlign: 'center' },
});
