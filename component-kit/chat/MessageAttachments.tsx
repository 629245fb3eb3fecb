/*
 * Shows the document type of a message, if there is one, above a row of at most two thumbnails.
 * The second thumbnail is covered by a badge when further attachments exist. Pressing a thumbnail
 * calls the handler of that attachment, so the caller decides what opens.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { AttachmentPicture } from '../attachments/AttachmentPicture';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';
import type { AttachmentEntry } from '../types/AttachmentEntry';
import { controlNames } from '../utils/controlNames';

export interface MessageAttachment extends AttachmentEntry {
  /**
   * Used as the React key, so it must be unique within a message.
   */
  id: string | number;
  /**
   * Without a handler the thumbnail is still shown, but cannot be pressed.
   */
  onThumbnailPress?: () => void;
}

interface MessageAttachmentsProps {
  documentType?: string;
  attachments: readonly MessageAttachment[];
}

/** The first two attachments of a message. The second one shows how many more there are. */
export function MessageAttachments({ documentType, attachments }: MessageAttachmentsProps) {
  const theme = useTheme();
  const styles = theme.TextBubble;
  // Five attachments give 3, shown as "+3". With none or one the value is negative, which counts
  // as nothing more.
  const more = attachments.length - 2;
  return (
    <>
      {documentType && documentType !== 'NA' ? (
        <Typography variant="body2" style={styles.documentTypeStyle(theme)}>
          {documentType}
        </Typography>
      ) : null}
      <View style={styles.attachmentContainerStyle}>
        {attachments.slice(0, 2).map(({ id, attachment, onThumbnailPress }, index) => {
          // Exactly two attachments leave `more` at 0, so the second one stays uncovered.
          const isCovered = index === 1 && more > 0;
          return (
            <Pressable
              key={id}
              {...controlNames({ testID: 'textBubbleAttachment' }, isCovered)}
              role="button"
              disabled={!onThumbnailPress}
              onPress={onThumbnailPress}
            >
              <AttachmentPicture
                attachment={attachment}
                size="small"
                style={{ ...styles.attachmentStyle, ...(isCovered && styles.multipleAttachment) }}
              />
              {isCovered && (
                <View style={[styles.badgeContainerStyle(theme), ownStyles.cover]}>
                  <View style={[styles.badgeStyle(theme), ownStyles.badge]}>
                    <Typography style={styles.badgeTextStyle(theme)}>{`+${more}`}</Typography>
                  </View>
                </View>
              )}
            </Pressable>
          );
        })}
      </View>
    </>
  );
}

/**
 * The cover is taken out of the layout and laid over the thumbnail, so the badge does not make the
 * row larger. `start` follows the reading direction.
 */
const ownStyles = StyleSheet.create({
  cover: { position: 'absolute', top: 0, start: 0 },
  badge: { alignItems: 'center', justifyContent: 'center', borderRadius: 10 },
});
