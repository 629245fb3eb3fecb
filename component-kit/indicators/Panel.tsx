/*
 * Draws a white box with an optional shadow, either as a plain view or as a button. Both variants
 * build on `panelStyles` and put the caller's style after it.
 */
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';
import { viewStyle } from '../themes/styleOf';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface PanelProps extends ElementNames {
  hasShadow?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/**
 * The strength of the shadow lies in the alpha of its colour, 26 in hex or about 15 %, which is
 * why the opacity stays at 1. `elevation` is for Android.
 */
const panelStyles = {
  shadow: viewStyle({
    shadowColor: '#00000026',
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 1,
    shadowRadius: 10,
    elevation: 10,
  }),
  background: viewStyle({ backgroundColor: '#fff' }),
};

/**
 * A caller's `style` can replace the white background, as it comes last.
 */
export function Panel({ hasShadow = true, style, children, ...names }: PanelProps) {
  return (
    <View {...elementNames(names)} style={[hasShadow && panelStyles.shadow, panelStyles.background, style]}>
      {children}
    </View>
  );
}

export interface TouchablePanelProps extends PanelProps {
  disabled?: boolean;
  onPress?: () => void;
}

/**
 * The fading while pressed comes after `style`, so an opacity given there does not hide it. The
 * handler is called without the press event.
 */
export function TouchablePanel({
  hasShadow = true,
  style,
  disabled = false,
  onPress,
  children,
  ...names
}: TouchablePanelProps) {
  return (
    <Pressable
      {...elementNames(names)}
      role="button"
      disabled={disabled}
      onPress={() => onPress?.()}
      style={({ pressed }) => [
        hasShadow && panelStyles.shadow,
        panelStyles.background,
        style,
        pressed && { opacity: 0.6 },
      ]}
    >
      {children}
    </Pressable>
  );
}
