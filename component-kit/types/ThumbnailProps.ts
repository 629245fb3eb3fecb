/*
 * Types one thumbnail in a row of them. Both handlers receive an index and not the attachment, so
 * the caller has to find the item by its position.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { AttachmentSource } from './AttachmentEntry';
import type { ElementNames } from './ElementNames';

export interface ThumbnailProps extends ElementNames {
  thumbnail?: AttachmentSource;
  size?: 'small' | 'medium';
  /** Shows all of the picture in place of its middle. */
  isWhole?: boolean;
  wrapThumbnails?: boolean;
  isLast?: boolean;
  index?: number;
  badgeIcon?: ReactNode;
  onDelete?: (index: number) => void;
  onThumbnail?: (index: number) => void;
  style?: StyleProp<ViewStyle>;
}
