/*
 * Lays out a chat message from top to bottom: addressee, attachments, text, and a bottom row with
 * marks on the left and action, status and time on the right. `type` selects the look and whether
 * a status is shown at all. The text with its links and search hits is left to `MessageWords`, and
 * the attachments to `MessageAttachments`. The bubble holds no state, so everything it shows
 * follows from its props.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Typography } from '../basics/Typography';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { type MessageAttachment, MessageAttachments } from './MessageAttachments';
import { MessageWords } from './MessageWords';

/**
 * The names inherited from `ElementNames` are collected as the remaining props and end up on the
 * outermost view, so a new prop must be taken out by name in `TextBubble` or it lands among them.
 */
export interface TextBubbleProps extends ElementNames {
  type: 'sent' | 'received';
  content: {
    message?: string;
    /** "NA" for a document without a name. */
    documentType?: string;
    attachmentType?: 'image' | 'document';
    attachmentURL?: readonly MessageAttachment[];
  };
  /** The recipient of a message from the driver. */
  addressee?: string;
  /**
   * Shown exactly as given, so the caller must format it, for example as "09:15".
   */
  timeStamp: string;
  /**
   * Ignored for received messages. "Delivered" and "Read" become icons, and any other text is
   * shown as it is.
   */
  status?: string;
  favorite?: boolean;
  /** Whether the message was answered. */
  reply?: boolean;
  searchWord?: string;
  /**
   * Only changes how the hits of `searchWord` are marked, so it has no effect without a search
   * word.
   */
  highlighted?: boolean;
  /** Turns positions in the text into links to the navigation. */
  useNavigation?: boolean;
  /** `value` is the address for "url", and latitude and longitude with a comma between them for "latlng". */
  onLink?: (value: string, kind: 'url' | 'latlng') => void;
  /**
   * The button exists only if this is set. It is called without arguments, because the press event
   * is held back.
   */
  onAction?: () => void;
}

/** A message between the driver and the planners. */
export function TextBubble({
  type,
  content,
  addressee,
  timeStamp,
  status,
  favorite = false,
  reply = false,
  searchWord,
  highlighted = false,
  useNavigation = false,
  onLink,
  onAction,
  ...names
}: TextBubbleProps) {
  const theme = useTheme();
  const styles = theme.TextBubble;
  // The defaults let a message consist of attachments alone or of text alone. The list is tested
  // with `length > 0` below, since a bare length of 0 would be rendered as a number.
  const { message = '', documentType, attachmentURL = [] } = content;
  return (
    <View {...elementNames(names)} style={styles.containerStyle[type]}>
      <View style={[styles.bubbleContainerStyle(), styles.bubbleStyle(theme)[type]]}>
        {addressee ? (
          <Typography variant="body2Semibold" style={styles.addresseeStyle(theme)}>
            {addressee}
          </Typography>
        ) : null}
        {attachmentURL.length > 0 && (
          <MessageAttachments documentType={documentType} attachments={attachmentURL} />
        )}
        <MessageWords
          message={message}
          searchWord={searchWord}
          highlighted={highlighted}
          useNavigation={useNavigation}
          onLink={onLink}
        />
        <View style={[styles.bottomIcons, ownStyles.bottom]}>
          <View style={[styles.bottomLeftIcons, ownStyles.marks]}>
            {favorite && (
              <View style={styles.favoriteIconStyle}>
                <Icon fontSize="small" color={styles.favoriteIconColor(theme)}>
                  star
                </Icon>
              </View>
            )}
            {reply && (
              <View style={styles.replyIconStyle}>
                <Icon fontSize="small" color={styles.replyIconColor(theme)}>
                  reply
                </Icon>
              </View>
            )}
          </View>
          <View style={[styles.statusStyle, ownStyles.marks]}>
            {onAction && (
              <IconButton
                testID="textBubbleAction"
                onPress={() => onAction()}
                style={styles.actionIconStyle(theme)[type]}
              >
                <Icon color={styles.actionIconColor(theme)}>more-vert</Icon>
              </IconButton>
            )}
            {type === 'sent' && status ? <SentStatus status={status} /> : null}
            <Typography variant="body3" style={[styles.timeStampStyle(theme), ownStyles.time]}>
              {timeStamp}
            </Typography>
          </View>
        </View>
      </View>
    </View>
  );
}

/**
 * Expects a status that is not empty, which the caller checks.
 */
function SentStatus({ status }: { status: string }) {
  const theme = useTheme();
  const { statusIconColor, statusTextStyle } = theme.TextBubble;
  // The comparison is exact, so "read" in lower case would appear as text. It also narrows
  // `status` to the two keys that the icon colours are looked up with.
  if (status === 'Delivered' || status === 'Read') {
    return (
      <Icon testID={`textBubble${status}`} fontSize="small" color={statusIconColor(theme)[status]}>
        {status === 'Read' ? 'done-all' : 'check'}
      </Icon>
    );
  }
  return (
    <Typography variant="body3" style={statusTextStyle(theme)}>
      {status}
    </Typography>
  );
}

/**
 * These come after the theme's styles in each list and therefore win where both set the same
 * property.
 */
const ownStyles = StyleSheet.create({
  bottom: { alignItems: 'center', gap: 8 },
  marks: { alignItems: 'center', gap: 4 },
  time: { alignSelf: 'center' },
});
