/*
 * Props shared by the native and web `FileName`; the name is a plain string because the web
 * version slices it.
 */
import type { StyleProp, TextStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';

export interface FileNameProps extends ElementNames {
  variant: 'body2' | 'body3';
  style?: StyleProp<TextStyle>;
  children: string;
}
