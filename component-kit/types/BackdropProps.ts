import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface BackdropProps extends ElementNames {
  /** Shown only while true. */
  open?: boolean;
  /** A touch outside the content. */
  onBackdropPress?: () => void;
  /** The back key of the phone, or Escape. */
  onRequestClose?: () => void;
  animationType?: 'slide';
  fullScreen?: boolean;
  /** The style of the box around the content. */
  backdropStyle?: StyleProp<ViewStyle>;
  /** Accepted from callers that also pass `open`. */
  isVisible?: boolean;
  children?: ReactNode;
}
