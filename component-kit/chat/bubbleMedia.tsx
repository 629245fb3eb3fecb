import { type ImageURISource, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { LabelCircularProgress } from '../indicators/LabelCircularProgress';
import { useTheme } from '../themes/useTheme';
import type { BubbleImage } from './BubbleContent';

export interface BubbleMediaProps {
  isReceived: boolean;
  /** The message did not arrive whole. */
  error?: boolean;
  progress?: number;
  showProgress?: boolean;
  showDownloadIcon?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  onDownload?: () => void;
  onRetry?: () => void;
}

/** The picture itself, or its small preview until it is on the device. */
export function pictureSource(
  { url, thumb }: BubbleImage,
  isDownloaded: boolean,
): ImageURISource | undefined {
  if (!isDownloaded && thumb) return { uri: `data:image/png;base64, ${thumb}` };
  return url ? { uri: url } : undefined;
}

interface MediaButtonProps {
  action: 'download' | 'retry';
  onPress?: () => void;
}

/** The white button over a picture. */
export function MediaButton({ action, onPress }: MediaButtonProps) {
  const theme = useTheme();
  const { refreshButtonStyle, refreshIconStyle } = theme.TextBubbleV2;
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

/** How much of a picture has arrived, over the picture. */
export function MediaProgress({ value }: { value?: number }) {
  const { TextBubbleV2: styles } = useTheme();
  return (
    <View testID="imageProgressView" style={styles.progressBarView}>
      <LabelCircularProgress value={value} />
    </View>
  );
}
