/*
 * Draws an attachment as an image if `attachmentSource` finds a source for it, and otherwise as a
 * document icon in a box of the same style.
 */
import { type ImageStyle, StyleSheet, View } from 'react-native';
import { Image } from '../basics/Image';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { AttachmentSource } from '../types/AttachmentEntry';
import { attachmentSource } from './attachmentSource';

interface AttachmentPictureProps {
  attachment: AttachmentSource | undefined;
  /**
   * Affects only the icon; an image gets its dimensions from `style`.
   */
  size: 'small' | 'medium';
  style: ImageStyle;
}

/** A small picture of an attachment, or the sign of a document. */
export function AttachmentPicture({ attachment, size, style }: AttachmentPictureProps) {
  const { Thumbnail: styles, colors } = useTheme();
  const source = attachmentSource(attachment);
  if (source) return <Image source={source} style={style} />;
  // `resizeMode` belongs to images and means nothing to a `View`. The rest keeps the box as large
  // as the picture would be.
  const { resizeMode: _, ...box } = style;
  return (
    <View style={[box as object, ownStyles.document, { backgroundColor: colors.tokens.surface.alternate }]}>
      <Icon type="fluent" color={colors.tokens.icon.secondary} style={styles.iconSizes[size]}>
        DocumentRegular
      </Icon>
    </View>
  );
}

const ownStyles = StyleSheet.create({ document: { alignItems: 'center', justifyContent: 'center' } });
