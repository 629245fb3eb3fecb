import { Image as PlatformImage } from 'react-native';
import type { ImageProps } from '../types/ImageProps';
import { elementNames } from '../utils/elementNames';

export function Image({ testID, accessibilityLabel, ...props }: ImageProps) {
  return <PlatformImage {...props} {...elementNames({ testID, accessibilityLabel })} />;
}
