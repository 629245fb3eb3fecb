/*
 * Draws a pressable row with a picture, a title and an optional second line on a `Panel`. The mode
 * picks a set of colours and the selection picks the pair within it, one for the surface and one
 * for both texts. The panel carries only the look; presses, names and the selected state belong to
 * the `Pressable` inside it.
 */
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { Fonts } from '../themes/Fonts';
import { type ColorMode, colorModes } from '../timers/TimerProps';
import { chosenButton } from '../touch/chosenButton';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { Colors } from './Colors';
import { Panel } from './Panel';

export interface BasicInfoBoxProps extends ElementNames {
  colorMode?: ColorMode;
  isSelected?: boolean;
  title?: string;
  extraInfo?: string;
  /** An address, a picture of the app, or a source record. */
  image?: string | ImageSourcePropType;
  disabled?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * `style` reaches the panel after the computed background, so a caller can replace that colour.
 * The remaining props go to the button and not to the panel.
 */
export function BasicInfoBox({
  colorMode = colorModes.lightMode,
  isSelected = false,
  title,
  extraInfo,
  image,
  disabled = false,
  onPress,
  style,
  ...names
}: BasicInfoBoxProps) {
  const colors = Colors[colorMode];
  const backgroundColor = isSelected ? colors.basic_info_box_selected : colors.basic_info_box;
  const color = isSelected ? colors.basic_info_box_selected_text : colors.basic_info_box_text;
  return (
    <Panel style={[styles.holder, { backgroundColor }, style]}>
      <Pressable
        {...elementNames(names)}
        role="button"
        {...chosenButton(isSelected)}
        disabled={disabled}
        onPress={onPress}
        style={styles.row}
      >
        <Image source={typeof image === 'string' ? { uri: image } : image} style={styles.picture} />
        <View style={styles.texts}>
          <Text style={[styles.title, { color }]}>{title}</Text>
          {extraInfo ? <Text style={[styles.extraInfo, { color }]}>{extraInfo}</Text> : null}
        </View>
      </Pressable>
    </Panel>
  );
}

/**
 * The picture of 56 in a row of at least 72 leaves 8 above and below, the same as its start
 * margin. Its grey background fills the square while there is no image to draw.
 */
const styles = StyleSheet.create({
  holder: { borderRadius: 2 },
  // Grows with longer texts.
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 72 },
  picture: { width: 56, height: 56, borderRadius: 2, marginStart: 8, backgroundColor: 'lightgrey' },
  texts: { flexShrink: 1, marginHorizontal: 16, marginVertical: 8 },
  title: { fontFamily: Fonts.noto_semiBold, fontSize: 18 },
  extraInfo: { fontFamily: Fonts.noto_regular },
});
