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
