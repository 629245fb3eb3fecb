/*
 * Holds the parts from which the pictures of a bubble are built: the picture with its placeholder,
 * the round of props that picture views share, the button on top and the progress display. The
 * parts decide nothing about the state of a download; the view that uses them passes in whether a
 * picture is there and which action fits. Only the picture keeps state, namely whether something
 * has been drawn yet.
 */
import { useCallback, useState } from 'react';
import { type ImageStyle, type ImageURISource, type StyleProp, StyleSheet, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Image } from '../basics/Image';
import { Icon } from '../icons/Icon';
import { LabelCircularProgress } from '../indicators/LabelCircularProgress';
import { useTheme } from '../themes/useTheme';
import type { BubbleImage } from './BubbleContent';

/**
 * The bubble fills these once and spreads them into the view for one picture or for several.
 */
export interface BubbleMediaProps {
  isReceived: boolean;
  /** The message has not arrived completely. */
  error?: boolean;
  progress?: number;
  showProgress?: boolean;
  showDownloadIcon?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  onDownload?: () => void;
  onRetry?: () => void;
}

/** The picture, or its small preview until it is downloaded. */
function pictureSource({ url, thumb }: BubbleImage, isDownloaded: boolean): ImageURISource | undefined {
  // The preview is also the way out for a downloaded picture without an address. Conversely, a
  // picture that is not downloaded and has no preview is loaded from `url`. With neither there is
  // no source.
  if ((!isDownloaded || !url) && thumb) return { uri: `data:image/png;base64, ${thumb}` };
  return url ? { uri: url } : undefined;
}

/**
 * `isDownloaded` is passed apart from the image, so the view that uses this decides which source
 * is drawn.
 */
interface BubblePictureProps {
  image: BubbleImage;
  isDownloaded: boolean;
  isReceived: boolean;
  style: StyleProp<ImageStyle>;
}

/** A photo takes a moment to load. Until then a placeholder is shown. */
export function BubblePicture({ image, isDownloaded, isReceived, style }: BubblePictureProps) {
  const { surface, icon } = useTheme().colors.tokens;
  // Goes from false to true and not back. When the preview gives way to the full picture, the
  // placeholder does not flash up again.
  const [isDrawn, setDrawn] = useState(false);
  // With a new function at each drawing, a browser would load the picture again.
  const onLoad = useCallback(() => setDrawn(true), []);
  // The image is mounted from the start, since only its `onLoad` removes the placeholder. If
  // nothing loads, the placeholder stays. Coming second, the image is painted above it. The blur
  // is for received pictures that are still a preview; a picture the driver sent stays sharp.
  return (
    <>
      {!isDrawn && (
        <View
          testID="comingPicture"
          style={[ownStyles.place, { backgroundColor: surface.neutral.alternate }]}
        >
          <Icon size={40} color={icon.secondary}>
            photo
          </Icon>
        </View>
      )}
      <Image
        source={pictureSource(image, isDownloaded)}
        blurRadius={isReceived && !isDownloaded ? 10 : undefined}
        onLoad={onLoad}
        style={style}
      />
    </>
  );
}

/**
 * Taken out of the layout, so nothing moves when the placeholder disappears.
 */
const ownStyles = StyleSheet.create({
  place: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
});

/**
 * `action` chooses the icon only. The caller must pass the callback that fits it.
 */
interface MediaButtonProps {
  action: 'download' | 'retry';
  onPress?: () => void;
}

/** The white button on a picture. */
export function MediaButton({ action, onPress }: MediaButtonProps) {
  const theme = useTheme();
  const { refreshButtonStyle, refreshIconStyle } = theme.TextBubbleV2;
  // Returns a colour and not a style, which is why it goes to the `color` of the icons.
  const color = refreshIconStyle(theme);
  return (
    <IconButton
      testID="iconBtn"
      color="contained"
      size="large"
      onPress={onPress}
      style={refreshButtonStyle(theme)}
    >
      {action === 'download' ? (
        <Icon color={color}>get-app</Icon>
      ) : (
        <Icon type="fluent" color={color}>
          ArrowClockwiseRegular
        </Icon>
      )}
    </IconButton>
  );
}

/** The loaded share of a picture, shown on it. */
export function MediaProgress({ value }: { value?: number }) {
  const { TextBubbleV2: styles } = useTheme();
  return (
    <View testID="imageProgressView" style={styles.progressBarView}>
      <LabelCircularProgress value={value} />
    </View>
  );
}
