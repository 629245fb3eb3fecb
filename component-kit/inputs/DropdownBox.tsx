/*
 * Draws a pressable box with a title and a glyph at its end, coloured by the `dropdown_` entries
 * of the chosen colour mode. It keeps no state and opens no list itself: a press goes to
 * `onPress`, and the caller decides what follows and passes in the next title. The caller's
 * `style` comes last in the style list, so it can override the border, the background and the
 * height.
 */
import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { KitGlyph } from '../icons/KitGlyph';
import { Colors } from '../indicators/Colors';
import { Fonts } from '../themes/Fonts';
import type { ColorMode } from '../timers/TimerProps';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import type { componentSizes } from './componentSizes';

export interface DropdownBoxProps extends ElementNames {
  title?: string;
  /** A letter of `Icons`. */
  icon?: string;
  onPress?: () => void;
  disabled?: boolean;
  colorMode?: ColorMode;
  /** Has no effect: all sizes look the same. */
  size?: keyof typeof componentSizes;
  style?: StyleProp<ViewStyle>;
}

export function DropdownBox({
  title,
  icon,
  onPress,
  disabled = false,
  colorMode = 'lightMode',
  size: _,
  style,
  testID,
  accessibilityLabel,
}: DropdownBoxProps) {
  const colors = Colors[colorMode];
  return (
    <Pressable
      {...elementNames({ testID, accessibilityLabel })}
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.box,
        { borderColor: colors.dropdown_border, backgroundColor: colors.dropdown_background },
        style,
      ]}
    >
      <Text numberOfLines={2} style={[styles.title, { color: colors.dropdown_font_color }]}>
        {title}
      </Text>
      <KitGlyph letter={icon} size={20} color={colors.dropdown_accessory} style={styles.glyph} />
    </Pressable>
  );
}

/**
 * The border counts towards the height, so 48 less twice 1.5 leaves 45 points, enough for two
 * title lines of 20. A larger `lineHeight` than 22 would no longer fit.
 */
const styles = StyleSheet.create({
  box: {
    borderWidth: 1.5,
    borderRadius: 2,
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    height: 48,
  },
  title: {
    flex: 1,
    marginStart: 16,
    marginEnd: 9,
    fontFamily: Fonts.noto_semiBold,
    fontSize: 16,
    // So that two lines fit into the box.
    lineHeight: 20,
  },
  glyph: { marginEnd: 14 },
});
