/*
 * Draws at most two pictures of a message side by side, and lays a dark layer with a number over
 * the second one when there are more. One download state and one progress value apply to the whole
 * group, so the overlays lie over the group and not over a single picture. Presses go to handlers
 * that the pictures share.
 */
import { Pressable, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import { controlNames } from '../utils/controlNames';
import type { BubbleImage } from './BubbleContent';
import type { BubbleMediaProps } from './bubbleMedia';
import { BubblePicture, MediaButton, MediaProgress } from './bubbleMedia';

/**
 * Both pictures pass on the same `onPress` and `onLongPress` without an index, so the handlers
 * cannot tell from the call which picture was pressed.
 */
interface PictureGroupProps extends BubbleMediaProps {
  images: readonly BubbleImage[];
}

/**
 * In milliseconds, as `delayLongPress` expects.
 */
const longPress = 1500;

/** Several pictures: the first two, and the number of the others. */
export function PictureGroup({
  images,
  isReceived,
  progress,
  showProgress = false,
  showDownloadIcon = false,
  onPress,
  onLongPress,
  onDownload,
}: PictureGroupProps) {
  const theme = useTheme();
  const styles = theme.TextBubbleV2;
  // All pictures count as downloaded when the second one is.
  const isDownloaded = images[1]?.downloaded ?? false;
  // Two pictures fit without a number, so this is false for two and true from three on. It also
  // decides whether the second picture gets its darker look.
  const hasMore = images.length > 2;

  // The layers over the pictures must not swallow touches: "box-none" leaves only the button
  // itself pressable, and "none" lets all touches through the progress.
  return (
    <View testID="textBubbleMedia" style={styles.multipleContainerStyle}>
      {images.slice(0, 2).map((image, index) => (
        <Pressable
          key={index}
          {...controlNames({ testID: 'imageIndex' }, hasMore && index === 1)}
          role="button"
          onPress={onPress}
          onLongPress={onLongPress}
          delayLongPress={longPress}
          style={[
            styles.mediaParentView,
            index === 1 && styles.imageContainerStyle,
            hasMore && styles.imageMoreBackground(theme),
          ]}
        >
          <BubblePicture
            image={image}
            isDownloaded={isDownloaded}
            isReceived={isReceived}
            style={[styles.multipleImageStyle, hasMore && index === 1 && styles.multipleImageBackground]}
          />
          {hasMore && index === 1 && (
            // Makes the picture darker, because the white number must be legible on a white picture too.
            <View style={[styles.centerAlignContent, styles.imageMoreBackground(theme)]}>
              <Typography variant="body1Semibold" style={styles.imageCountStyle(theme)}>
                {`+${images.length - 1}`}
              </Typography>
            </View>
          )}
        </Pressable>
      ))}
      {!showDownloadIcon && !showProgress && (
        <View style={[styles.mediaView, { pointerEvents: 'box-none' }]}>
          <MediaButton action="download" onPress={onDownload} />
        </View>
      )}
      {showProgress && typeof progress === 'number' && !isDownloaded && isReceived && (
        <View style={[styles.mediaView, { pointerEvents: 'none' }]}>
          <MediaProgress value={progress} />
        </View>
      )}
    </View>
  );
}
