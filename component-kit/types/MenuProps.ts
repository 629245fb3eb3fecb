import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { ElementNames } from './ElementNames';

/** Not modal: it lies in the page, where its caller places it. */
export interface MenuProps extends ElementNames {
  open?: boolean;
  onOpen?: () => void;
  onClose?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
