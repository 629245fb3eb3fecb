/*
 * Types a select field whose current choice is a text, while its change event carries a value of
 * any kind in `event.target.value`. The handlers for opening and closing receive nothing.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';
import type { OptionPressEvent } from './OptionPressEvent';

export interface SelectProps extends ElementNames {
  value?: string;
  placeHolder?: string;
  // biome-ignore lint/suspicious/noExplicitAny: each list of options has its own kind of value
  onChange?: (event: OptionPressEvent<any>) => void;
  open?: boolean;
  onOpen?: () => void;
  onClose?: () => void;
  placement?: 'top' | 'bottom';
  device?: 'tablet' | 'phone';
  error?: string;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
