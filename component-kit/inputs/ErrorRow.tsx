/*
 * Shows an info icon and a message in a view with the alert role. The styles of the caller come
 * after the built-in ones and so win over them.
 */
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import type { IconSize } from '../types/IconProps';

interface ErrorRowProps {
  text: string;
  /**
   * Tints the icon only. For a message in the same colour, pass it in `textStyle` too, as `Select`
   * does.
   */
  color?: TextStyle['color'];
  iconSize?: IconSize;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** The error below a control. Screen readers read it when it appears. */
export function ErrorRow({ text, color, iconSize, style, textStyle }: ErrorRowProps) {
  return (
    <View role="alert" style={[styles.row, style]}>
      <Icon color={color} fontSize={iconSize}>
        info
      </Icon>
      <Typography variant="body2" style={[styles.text, textStyle]}>
        {text}
      </Typography>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: 4, paddingVertical: 2 },
  text: { flexShrink: 1 },
});
