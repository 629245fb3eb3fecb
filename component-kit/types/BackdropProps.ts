import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface BackdropProps extends ElementNames {
  /** Shown only while true. */
  open?: boolean;
  /** Called for a touch outside the content. */
  onBackdropPress?: () => void;
  /** Called for the phone's back key and Escape. */
  onRequestClose?: () => void;
  animationType?: 'slide';
  fullScreen?: boolean;
  /** The style of the box around the content. */
  backdropStyle?: StyleProp<ViewStyle>;
  /** Has no effect. For callers that pass it together with `open`. */
  isVisible?: boolean;
  children?: ReactNode;
}
