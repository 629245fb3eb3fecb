/*
 * Types the props of a dialog. Unlike in `BackdropProps`, leaving out `open` means that it is
 * shown.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface DialogProps extends ElementNames {
  /** Shown unless false. */
  open?: boolean;
  onBackdropPress?: () => void;
  onRequestClose?: () => void;
  fullScreen?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
