/*
 * Draws the platform's image with the props it is given. What `elementNames` makes of the two
 * naming props is spread last, so its keys win.
 */
import {
  type ImageSourcePropType,
  type ImageStyle,
  Image as PlatformImage,
  type StyleProp,
} from 'react-native';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface ImageProps extends ElementNames {
  source?: ImageSourcePropType;
  style?: StyleProp<ImageStyle>;
  blurRadius?: number;
  onLoad?: () => void;
}

export function Image({ testID, accessibilityLabel, ...props }: ImageProps) {
  return <PlatformImage {...props} {...elementNames({ testID, accessibilityLabel })} />;
}
