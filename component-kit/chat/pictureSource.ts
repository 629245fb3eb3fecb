import type { ImageURISource } from 'react-native';
import type { BubbleImage } from './BubbleContent';

/** The picture itself, or its small preview until it is on the device. */
export function pictureSource(
  { url, thumb }: BubbleImage,
  isDownloaded: boolean,
): ImageURISource | undefined {
  if (!isDownloaded && thumb) return { uri: `data:image/png;base64, ${thumb}` };
  return url ? { uri: url } : undefined;
}
