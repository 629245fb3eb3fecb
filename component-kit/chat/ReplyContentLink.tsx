/*
 * Shows the content of a quoted message: an attachment line if it has one, and below it the text,
 * cut to one or two lines. The text is split by `findLinks` only to style the links and to replace
 * positions with a translated label. No piece has a press handler, so touches are left to the
 * pressable element around it.
 */
import { useMemo } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { coordinatesMatcher, findLinks, longNumberMatcher } from '../links/findLinks';
import { useTheme } from '../themes/useTheme';
import type { ReplyRecord } from '../types/ReplyRecord';
import { LinkTypes, ReplyMessageType, ReplyVariantType } from './messageTypes';
import { ReplyAttachmentPreview } from './ReplyAttachmentPreview';

interface ReplyContentLinkProps {
  replyContent: ReplyRecord;
  roleType?: string;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The text of the quoted message. Its links only look like links: a tap opens the quoted message. */
export function ReplyContentLink({ replyContent, roleType = '', containerStyle }: ReplyContentLinkProps) {
  const theme = useTheme();
  const t = useTranslate();
  const styles = theme.AutoLinkTheme;
  const { messageType, text = '' } = replyContent;
  // Kept until the text changes. The list of matchers is built inside, because as a dependency a
  // new array in each render would defeat the memo.
  const pieces = useMemo(() => findLinks(text, [coordinatesMatcher, longNumberMatcher]), [text]);
  // String keys allow a lookup with any role; one without a look gives undefined, which React
  // Native skips in a style list. `containerStyle` comes after it and wins where both set the same
  // property.
  const looks: Readonly<Record<string, ViewStyle>> = styles.bubbleStyle(theme);
  const { body2: linkStyle, body3: plainStyle } = styles.messageStyle(theme);
  // Only these two types get the attachment line. A quoted text may take two lines, and every
  // other type just one.
  const hasAttachment = messageType === ReplyMessageType.Media || messageType === ReplyMessageType.Document;

  return (
    <View testID="autoLinkViewId" style={[{ maxWidth: '100%' }, looks[roleType], containerStyle]}>
      {hasAttachment && <ReplyAttachmentPreview replyContent={replyContent} />}
      {text !== '' && (
        <Typography
          testID="textDraftBubbleAutoLinkId"
          variant={ReplyVariantType.secondaryText}
          numberOfLines={messageType === ReplyMessageType.Text ? 2 : 1}
          style={[plainStyle, styles.linkContainerStyle(messageType)]}
        >
          {pieces.map((piece, index) => (
            <Typography
              key={index}
              testID={piece.kind ? 'renderMessageLinkId' : 'messageTextContentId'}
              variant={ReplyVariantType.secondaryText}
              style={piece.kind ? linkStyle : plainStyle}
            >
              {piece.kind === LinkTypes.latlng
                ? t('component_lib.text_bubblev2.open_map', 'Open map')
                : piece.text}
            </Typography>
          ))}
        </Typography>
      )}
    </View>
  );
}
