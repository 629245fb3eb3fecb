/*
 * Types a menu row that carries a value of a generic kind. Both press handlers read that kind from
 * `event.target.value`; without a type argument it is `unknown` and must be narrowed first.
 */
import type { ReactNode } from 'react';
import type { ColorValue, StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';
import type { OptionPressEvent } from './OptionPressEvent';

export interface MenuItemProps<Value = unknown> extends ElementNames {
  value?: Value;
  onPress?: (event: OptionPressEvent<Value>) => void;
  onPressOut?: (event: OptionPressEvent<Value>) => void;
  disabled?: boolean;
  divider?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  pressableStyle?: StyleProp<ViewStyle>;
  android_ripple?: { color?: ColorValue; borderless?: boolean; radius?: number };
  children?: ReactNode;
}
