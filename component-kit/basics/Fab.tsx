/*
 * Draws a raised button that is round with an icon, or extended with a text beside it.
 * `useFadingText` turns the variant into an opacity and a flag that says whether the text is still
 * shown. That flag, and not the variant, chooses the size, the padding and the text, so the button
 * stays wide until its text has faded out.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import { controlNames } from '../utils/controlNames';
import { copyElement } from '../utils/copyElement';
import type { ElementNames } from '../utils/elementNames';
import { Typography } from './Typography';

export interface FabProps extends ElementNames {
  /** Only "extended" has a text. All other values give a round button. */
  variant?: string;
  extendedText?: string;
  icon?: ReactNode;
  color?: 'default' | 'primary' | 'secondary';
  onPress?: () => void;
  disabled?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
}

export function Fab({
  variant,
  extendedText,
  icon,
  color = 'default',
  onPress,
  disabled = false,
  containerStyle,
  ...names
}: FabProps) {
  const theme = useTheme();
  const styles = theme.Fab;
  // `backgroundColor` is a function of the pressed state, called once for the outer View and again
  // in the Pressable. When disabled, `color` is not read here.
  const { contentColor, backgroundColor } = disabled
    ? styles.disabledColor(theme)
    : styles.colors(theme)[color];
  const { opacity, showsText } = useFadingText(variant === 'extended');
  const form = showsText ? styles.sizes.large.extended : styles.sizes.large.rounded;

  // The outer View carries the shadow, the released colour and the size, and the Pressable fills
  // it. `shadow` comes after the theme's own and wins where both set the same key.
  return (
    <View
      style={[
        styles.containerStyle,
        // The colour of a pressed button is transparent and lies over this one.
        { backgroundColor: backgroundColor(false) },
        styles.shadow,
        shadow,
        form,
        containerStyle,
      ]}
    >
      <Pressable
        {...controlNames(names, showsText)}
        role="button"
        disabled={disabled}
        onPress={onPress}
        android_ripple={{
          color: disabled ? styles.androidRippleDisabled : styles.androidRipple(theme)[color],
        }}
        style={({ pressed }) => [
          styles.pressable,
          { flexDirection: 'row', flexGrow: 1, backgroundColor: backgroundColor(pressed) },
          showsText && styles.pressableExtended,
        ]}
      >
        {copyElement(icon, { color: contentColor, fontSize: styles.icon.fontSize, style: styles.icon })}
        {showsText && (
          <Animated.View style={[styles.animatedView(1), { opacity }]}>
            <Typography variant="button" numberOfLines={1} style={styles.label(contentColor)}>
              {extendedText}
            </Typography>
          </Animated.View>
        )}
      </Pressable>
    </View>
  );
}

/** Fades the text in when the button becomes extended. When it becomes round, the text fades out first. */
function useFadingText(extended: boolean) {
  // Starts at the final value, so a button that is extended from the start shows its text at once.
  const opacity = useRef(new Animated.Value(extended ? 1 : 0)).current;
  const [isLeaving, setLeaving] = useState(false);
  const [wasExtended, setWasExtended] = useState(extended);
  // Setting state during the render makes React render again before anything is shown. In an
  // effect this would come too late: the text would be gone for a moment before its fade began.
  // Storing `extended` ends the repetition.
  if (extended !== wasExtended) {
    setWasExtended(extended);
    setLeaving(!extended);
  }
  // The fade starts from the current opacity, so a change halfway through turns round without a
  // jump.
  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: extended ? 1 : 0,
      duration: 150,
      useNativeDriver: false,
    });
    // A stopped fade reports `finished` as false, so an interrupted one does not remove the text.
    fade.start(({ finished }) => finished && setLeaving(false));
    return () => fade.stop();
  }, [extended, opacity]);
  return { opacity, showsText: extended || isLeaving };
}

// Only Android draws a shadow from `elevation`.
const shadow: ViewStyle = {
  shadowColor: '#000000',
  shadowOffset: { width: 0, height: 3 },
  shadowRadius: 6,
  shadowOpacity: 0.3,
};
