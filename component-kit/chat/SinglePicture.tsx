/*
 * Draws the single attachment of a message, as a document tile or as a picture, and picks what a
 * press does from its state. A received attachment that failed is replaced entirely by a retry
 * button. Otherwise a press calls `onDownload` until the attachment is downloaded and `onPress`
 * from then on. Progress and the download button lie on top and exclude each other.
 */
import { Pressable, View } from 'react-native';
import { PdfPreviewer } from '../attachments/PdfPreviewer';
import { useTheme } from '../themes/useTheme';
import { controlNames } from '../utils/controlNames';
import type { BubbleImage } from './BubbleContent';
import type { BubbleMediaProps } from './bubbleMedia';
import { BubblePicture, MediaButton, MediaProgress } from './bubbleMedia';

interface SinglePictureProps extends BubbleMediaProps {
  image: BubbleImage;
}

/**
 * In milliseconds, as `delayLongPress` expects.
 */
const longPress = 1000;

/** The one picture or document of a message. */
export function SinglePicture({
  image,
  isReceived,
  error = false,
  progress,
  showProgress = false,
  onPress,
  onLongPress,
  onDownload,
  onRetry,
}: SinglePictureProps) {
  const theme = useTheme();
  const styles = theme.TextBubbleV2;
  const { fileName, file_url, downloaded = false, isProtected } = image;
  // The address counts only when there is no file name: "CMR.PDF" is a PDF whatever its address
  // is, since case is ignored.
  const isPdf = /pdf/i.test(fileName || file_url || '');
  // Other documents get the tile too, and `isPdf` tells the tile which of the two it shows.
  const isDocument = isPdf || image.isDocument === true;

  // Comes before everything else, so neither an old picture nor a progress shows behind the retry
  // button.
  if (isReceived && error) {
    return (
      <View testID="imageContainerView" style={styles.singleContainerStyle}>
        <View testID="imageRetry" style={[styles.imageParentView, styles.refreshContainerStyle(theme)]}>
          <View testID="downloadBtn">
            <MediaButton action="retry" onPress={onRetry} />
          </View>
        </View>
      </View>
    );
  }
  return (
    <View testID="imageContainerView" style={styles.singleContainerStyle}>
      <Pressable
        {...controlNames({ testID: 'imageParentView' }, isDocument)}
        role="button"
        onPress={downloaded ? onPress : onDownload}
        onLongPress={onLongPress}
        delayLongPress={longPress}
        style={[styles.imageParentView, isDocument && { width: documentWidth, maxWidth: '100%' }]}
      >
        {isDocument ? (
          <PdfPreviewer fileName={fileName} isProtected={isProtected} isPdf={isPdf} />
        ) : (
          <BubblePicture
            image={image}
            isDownloaded={downloaded}
            isReceived={isReceived}
            style={[{ maxWidth: '100%' }, image.style ?? styles.singleImageStyle[orientation(image)]]}
          />
        )}
        {showProgress && <MediaProgress value={progress} />}
      </Pressable>
      {isReceived && !downloaded && !showProgress && (
        <View testID="downloadBtn" style={[styles.centerAlignContent, { pointerEvents: 'box-none' }]}>
          <MediaButton action="download" onPress={onDownload} />
        </View>
      )}
    </View>
  );
}

/** A fixed width, because the bubble is as wide as its content and gives the tile no limit. */
const documentWidth = 188;

/**
 * A square picture, or one without sizes, counts as portrait: 0 < 0 is false, while 600 < 800
 * gives landscape.
 */
const orientation = ({ height = 0, width = 0 }: BubbleImage) => (height < width ? 'LANDSCAPE' : 'PORTRAIT');
