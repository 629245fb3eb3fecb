/*
 * Draws one message of a conversation: quote, sender, pictures, text and a footer with time and
 * status, or a notice in their place when the message was deleted. The text is cut into pieces
 * once; these feed the text component and also decide on the width at the first rendering.
 * Pictures go to a group or a single view, and both get the same bundle of state and callbacks. A
 * failure swaps the delivery status for a row below the bubble that can offer a retry. With
 * replies enabled, the finished row is wrapped in a swipe area that is loaded on demand and does
 * without the gesture if loading fails.
 */
import { type ComponentType, lazy, type ReactNode, Suspense, useMemo, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { Icon } from '../icons/Icon';
import type { LinkKind } from '../links/findLinks';
import { useTheme } from '../themes/useTheme';
import type { ReplyRecord } from '../types/ReplyRecord';
import type { BubbleContent } from './BubbleContent';
import { findMessageLinks } from './findMessageLinks';
import { MessageStatus } from './MessageStatus';
import { type MessageSearch, MessageText } from './MessageText';
import { MessageState, TextBubbleType } from './messageTypes';
import { PictureGroup } from './PictureGroup';
import { ReplyBubble } from './ReplyBubble';
import { SinglePicture } from './SinglePicture';

/**
 * Generic over the content, so that `onSwipeOpen` hands back the caller's own type with extra
 * fields such as a message id.
 */
export interface TextBubbleV2Props<Content extends BubbleContent = BubbleContent> extends MessageSearch {
  type: TextBubbleType;
  content: Content;
  timeStamp: string;
  /** The sender, shown in a received bubble. */
  name?: string;
  /**
   * The delivery status is drawn in a sent bubble only, but FAILED brings up the failure row in
   * both directions.
   */
  status?: MessageState;
  favorite?: boolean;
  active?: boolean;
  deleted?: boolean;
  /**
   * Brings up the failure row whatever `status` says, and is passed on to the pictures as well.
   */
  error?: boolean;
  /**
   * Without it the failure row is a bare icon that cannot be pressed.
   */
  onRetry?: () => void;
  onPress?: () => void;
  onLongPress?: () => void;
  onDownload?: () => void;
  /** Percent. */
  progress?: number;
  showProgress?: boolean;
  /** True when all pictures of a group are downloaded, which hides their download button. */
  showDownloadIcon?: boolean;
  /**
   * Gets the whole message text as its third argument, not just the text of the link.
   */
  onLinkPress?: (target: string, kind: LinkKind, text: string) => void;
  isReplyEnabled?: boolean;
  onSwipeOpen?: (content: Content) => void;
  /** "driver" or "dispatcher": decides on the look instead of `type`. */
  roleType?: string;
  replyContent?: ReplyRecord;
  onReplyItemPress?: (id: string) => void;
  /**
   * Applied last to the outer row, so it overrides the theme. `bubbleStyle` does the same for the
   * bubble itself.
   */
  containerCustomizedStyle?: StyleProp<ViewStyle>;
  bubbleStyle?: StyleProp<ViewStyle>;
}

/**
 * In milliseconds, three times the 500 that a Pressable takes by default.
 */
const longPress = 1500;

/** A message of a conversation. */
export function TextBubbleV2<Content extends BubbleContent>({
  type,
  content,
  timeStamp,
  name,
  status,
  favorite = false,
  active = false,
  deleted = false,
  error = false,
  onRetry,
  onPress,
  onLongPress,
  onDownload,
  progress,
  showProgress,
  showDownloadIcon,
  searchWord,
  highlighted = false,
  autoEscape = true,
  onLinkPress,
  isReplyEnabled = false,
  onSwipeOpen,
  roleType = '',
  replyContent,
  onReplyItemPress,
  containerCustomizedStyle,
  bubbleStyle,
}: TextBubbleV2Props<Content>) {
  const theme = useTheme();
  const styles = theme.TextBubbleV2;
  // The defaults stand in for missing fields only, not for null. An empty text leaves out the text
  // block, and an empty list leaves out the pictures.
  const { text = '', images = [] } = content;
  // Runs for a deleted message too, because hooks must be called in the same order at each
  // rendering.
  const pieces = useMemo(() => findMessageLinks(text), [text]);
  // Decided by the first content of the bubble, which must not jump when its text changes.
  const [fullWidth] = useState(() => !deleted && pieces.some(({ kind }) => kind !== undefined));
  // Looked up below by `roleType`, or by `type` when the role is empty. A role without an entry
  // gives no look at all and does not fall back to `type`.
  const looks: Readonly<Record<string, ViewStyle>> = styles.bubbleStyle(theme, active);
  // Depends on `type` alone. Name, status and pictures follow the direction even where `roleType`
  // chooses the look.
  const isReceived = type === TextBubbleType.RECEIVED;
  // One flag for both sources of failure: a bubble with `error` and the status SENT shows the
  // failure row and no delivery status.
  const hasFailed = error || status === MessageState.FAILED;
  // Spread into both kinds of picture view, so that one picture and several react to the same
  // state and callbacks. The pictures take presses of their own, which is why they need `onPress`
  // and `onLongPress` besides the bubble.
  const media = {
    isReceived,
    error,
    progress,
    showProgress,
    showDownloadIcon,
    onPress,
    onLongPress,
    onDownload,
    onRetry,
  };
  const [firstImage] = images;

  // Built before the return because it is used either bare or inside the swipe area, where it also
  // serves as the placeholder during loading.
  const row = (
    <View
      testID="textBubbleContainer"
      style={[styles.containerStyle, styles.contentStyle[type], containerCustomizedStyle]}
    >
      {deleted ? (
        <DeletedNotice isReceived={isReceived} />
      ) : (
        <View
          testID="textBubbleContent"
          style={[
            styles.bubbleWithErrorContainerStyle(type),
            ownStyles.column,
            fullWidth && ownStyles.wideColumn,
          ]}
        >
          <Pressable
            testID="textBubble"
            // The texts and buttons in the bubble are read and pressed separately.
            accessible={false}
            onPress={onPress}
            onLongPress={onLongPress}
            delayLongPress={longPress}
            style={[styles.bubbleContainerStyle(fullWidth), looks[roleType || type], bubbleStyle]}
          >
            <ReplyBubble
              roleType={roleType}
              replyContent={replyContent}
              onReplyItemPress={onReplyItemPress}
            />
            {isReceived && name ? (
              <Typography testID="textBubbleName" variant="body2Semibold" style={styles.nameStyle}>
                {name}
              </Typography>
            ) : null}
            {images.length > 1 && <PictureGroup images={images} {...media} />}
            {images.length === 1 && firstImage && <SinglePicture image={firstImage} {...media} />}
            {text !== '' && (
              <View testID="textBubbleMessageText" style={images.length > 0 && styles.messageContainer}>
                <MessageText
                  pieces={pieces}
                  searchWord={searchWord}
                  highlighted={highlighted}
                  autoEscape={autoEscape}
                  onLink={(target, kind) => onLinkPress?.(target, kind, text)}
                  onLongPress={onLongPress}
                />
              </View>
            )}
            <View testID="textBubbleFooter" style={styles.bubbleFooter}>
              {!isReceived && !hasFailed && (
                <MessageStatus status={status} containerStyle={styles.statusStyle} />
              )}
              <Typography testID="textBubbleTime" variant="body3" style={styles.timeStampStyle(theme)}>
                {timeStamp}
              </Typography>
              {favorite && (
                <Icon
                  testID="textBubbleFavorite"
                  fontSize="small"
                  color={styles.favoriteIconColor(theme)[type]}
                >
                  star
                </Icon>
              )}
            </View>
          </Pressable>
          {hasFailed && <FailedRow type={type} onRetry={onRetry} />}
        </View>
      )}
    </View>
  );

  // The swipe area goes around the deletion notice too, so a deleted message can still be swiped.
  // Turning `isReplyEnabled` on or off mounts the row anew and resets the state of its pictures,
  // while the chosen width survives because it is held in this component.
  return isReplyEnabled ? <SwipeToReply onOpen={() => onSwipeOpen?.(content)}>{row}</SwipeToReply> : row;
}

/**
 * Words the notice by direction: "You unsent this message." for a sent one, the impersonal
 * sentence for a received one. Nothing of the content is passed in, so none of it can show.
 */
function DeletedNotice({ isReceived }: { isReceived: boolean }) {
  const theme = useTheme();
  const t = useTranslate();
  const styles = theme.TextBubbleV2;
  return (
    <View testID="textBubbleDeleteContent" style={[ownStyles.column, styles.deleteContainerStyle(theme)]}>
      <Typography testID="textBubbleDeleteText" variant="body1Italic" style={styles.deleteTextStyle(theme)}>
        {isReceived
          ? t('component_lib.text_bubblev2.receiver_deleted', 'This message was unsent.')
          : t('component_lib.text_bubblev2.sender_deleted', 'You unsent this message.')}
      </Typography>
    </View>
  );
}

/**
 * Everything that invites a tap hangs on `onRetry`: the button role, the minimum height and the
 * text. Without it the same Pressable is disabled and shows just the error icon.
 */
function FailedRow({ type, onRetry }: { type: TextBubbleType; onRetry?: () => void }) {
  const theme = useTheme();
  const t = useTranslate();
  const styles = theme.TextBubbleV2;
  return (
    <Pressable
      testID="textBubbleErrorContainer"
      role={onRetry && 'button'}
      disabled={!onRetry}
      onPress={() => onRetry?.()}
      style={[styles.errorContainer[type], onRetry && ownStyles.target]}
    >
      <Icon fontSize={16} color={styles.errorIconColor(theme)}>
        error-outline
      </Icon>
      {onRetry && (
        <Typography
          testID="textBubbleError"
          variant="body2"
          style={[ownStyles.column, styles.errorStyle(theme)]}
        >
          {t('component_lib.text_bubblev2.sending_failed', 'Sending failed. Tap to retry')}
        </Typography>
      )}
    </Pressable>
  );
}

/** Loaded later, because it needs a large gesture library that no other first screen uses. */
const ReplySwipeRow = lazy<ComponentType<SwipeToReplyProps>>(() =>
  import('./ReplySwipeRow').then(
    (module) => ({ default: module.ReplySwipeRow }),
    // Without network a browser cannot load it. The message can be read all the same.
    () => ({ default: RowWithoutSwipe }),
  ),
);

/**
 * Shared by the real swipe row and its replacement, so that the lazy import can resolve to either.
 */
interface SwipeToReplyProps {
  onOpen: () => void;
  children: ReactNode;
}

/**
 * Ignores `onOpen`, so a swipe does nothing here. `lazy` keeps the result of its first load: once
 * this stands in, it stays for all bubbles until the app is loaded again. It may be declared below
 * its use because the loader runs only when a row is first rendered.
 */
const RowWithoutSwipe = ({ children }: SwipeToReplyProps) => children;

/**
 * Shows the same message while the gesture code is loading, so that it can be read at once. When
 * the real row arrives it mounts the message a second time, and state inside the message, such as
 * a picture already drawn, starts over.
 */
function SwipeToReply({ onOpen, children }: SwipeToReplyProps) {
  return (
    <Suspense fallback={children}>
      <ReplySwipeRow onOpen={onOpen}>{children}</ReplySwipeRow>
    </Suspense>
  );
}

/**
 * React Native does not shrink flex children by default. Without `column` a long text would push
 * past the edge of its row instead of wrapping.
 */
const ownStyles = StyleSheet.create({
  column: { flexShrink: 1 },
  // As wide as on the widest phone, on a tablet too.
  wideColumn: { flexGrow: 1, maxWidth: 480 },
  target: { minHeight: 44 },
});
