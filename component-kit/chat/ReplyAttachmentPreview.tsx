/*
 * Shows one line for the attachments of a quoted message: a small picture for media or a document
 * icon for any other type, followed by the file name. It only displays the record and handles no
 * presses, so a tap is left to the element around it.
 */
import { View } from 'react-native';
import { FileName } from '../attachments/FileName';
import { Image } from '../basics/Image';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ReplyRecord } from '../types/ReplyRecord';
import { ReplyMessageType, ReplyVariantType } from './messageTypes';

/** The quoted picture or file with its name, and the number of the others. */
export function ReplyAttachmentPreview({ replyContent }: { replyContent: ReplyRecord }) {
  const theme = useTheme();
  const styles = theme.AutoLinkTheme;
  // The defaults make a record without a count look like a single file. With `numberOfFiles` 3 the
  // name becomes "name +2", because the named file is not counted among the others; with 1 it
  // stands alone.
  const { messageType, url, fileName = '', numberOfFiles = 1 } = replyContent;
  return (
    <View testID="previewContainerId" style={[{ maxWidth: '100%' }, styles.previewContainerStyle]}>
      {messageType === ReplyMessageType.Media ? (
        <Image source={url ? { uri: url } : undefined} style={styles.imageStyle} />
      ) : (
        <Icon
          testID="pdfIconId"
          type="fluent"
          fontSize={20}
          color={theme.colors.tokens.icon.secondary}
          style={styles.fileStyle}
        >
          DocumentPdfRegular
        </Icon>
      )}
      <View style={{ flexShrink: 1 }}>
        <FileName
          testID="fileNameId"
          variant={ReplyVariantType.secondaryText}
          style={[styles.messageStyle(theme).body3, styles.textUnderlineStyle]}
        >
          {numberOfFiles > 1 ? `${fileName} +${numberOfFiles - 1}` : fileName}
        </FileName>
      </View>
    </View>
  );
}
