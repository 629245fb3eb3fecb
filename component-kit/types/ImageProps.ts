/*
 * Types an image by its `react-native` source, style and blur radius.
 */
import type { ImageSourcePropType, ImageStyle, StyleProp } from 'react-native';
import type { ElementNames } from './ElementNames';

export interface ImageProps extends ElementNames {
  source?: ImageSourcePropType;
  style?: StyleProp<ImageStyle>;
  blurRadius?: number;
}
