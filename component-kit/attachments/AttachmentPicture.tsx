/*
 * Draws an attachment as an image if it has a source that can be shown, and otherwise as a
 * document icon in a box of the same style. `attachmentSource` makes that choice; a missing
 * attachment also gets the icon.
 */
import { type ImageSourcePropType, type ImageStyle, StyleSheet, View } from 'react-native';
import { Image } from '../basics/Image';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { AttachmentSource } from '../types/AttachmentEntry';

interface AttachmentPictureProps {
  attachment: AttachmentSource | undefined;
  size: 'small' | 'medium';
  style: ImageStyle;
}

/** A small picture of an attachment, or the icon of a document. */
export function AttachmentPicture({ attachment, size, style }: AttachmentPictureProps) {
  const { Thumbnail: styles, colors } = useTheme();
  const source = attachmentSource(attachment);
  if (source) return <Image source={source} style={style} />;
  // `resizeMode` is a style for images alone, so it is taken out before the rest goes to a `View`.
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

/** The source of an attachment's picture. Undefined for a document, which cannot be shown as a picture. */
function attachmentSource(attachment: AttachmentSource | undefined): ImageSourcePropType | undefined {
  if (!attachment) return undefined;
  const source = typeof attachment === 'string' ? { uri: attachment } : attachment;
  // A source can also be a number (a bundled picture) or an array. Neither has a `uri` here, so
  // both count as pictures.
  const uri = typeof source === 'object' && 'uri' in source ? source.uri : undefined;
  // Matches PDF data and paths that end in .pdf, also before a query or hash: "a.PDF?x=1" is a
  // document, "a.pdf.jpg" is a picture.
  return uri && /^data:application\/pdf|\.pdf([?#]|$)/i.test(uri) ? undefined : source;
}
