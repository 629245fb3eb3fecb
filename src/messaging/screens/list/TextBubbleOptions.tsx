import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch } from 'react-redux';
import type { AppDispatch } from '@/core/store/storeTypes';
import { isFavorite, isInbox, type Message } from '@/messaging/state/Message';
import { textBubbleStatusTypes } from '@/messaging/state/messageConstants';
import { messagingActions } from '@/messaging/state/messagingActions';
import { goToMessage } from '@/messaging/state/messagingUtils';
import { removeFavorite, undoOffer } from '@/messaging/state/undoOffer';
import { OptionsSheet } from '../OptionsSheet';
import { useCanReadAloud } from '../useMessaging';

interface TextBubbleOptionsProps {
  messageContent: Message;
  onClose: () => void;
  onReadAloud: () => void;
  onReplyPress: () => void;
  /** Present in the tab of the favourites: opens all messages, at the place of this one. */
  onShowMessages?: () => void;
}

export function TextBubbleOptions({
  messageContent: message,
  onClose,
  onReadAloud,
  onReplyPress,
  onShowMessages,
}: TextBubbleOptionsProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const canRead = useCanReadAloud();
  const { messageId, vehicleMessageId, messageStatus } = message;
  /** For options that need the backend's id: disabled until the backend has accepted the message. */
  const byId = (work: (id: number) => unknown) => ({
    disabled: messageId === null,
    onPress: () => messageId !== null && work(messageId),
  });

  return (
    <OptionsSheet
      title={t('messagingPage.textBubbleOptions', 'Select option from below')}
      onClose={onClose}
      options={[
        canRead && {
          title: t('messagingPage.readOutLoud', 'Read out loud'),
          icon: 'volume-up',
          onPress: onReadAloud,
        },
        onShowMessages !== undefined && {
          title: t('messaging2point0.menu.goToMessage', 'Go to Message'),
          icon: 'message',
          onPress: () => {
            dispatch(goToMessage(messageId));
            onShowMessages();
          },
        },
        isInbox(message) && {
          title: t('messagingPage.replyAction', 'Reply to message'),
          icon: 'reply',
          ...byId((id) => {
            dispatch(messagingActions.updateReplyMessageId(id));
            onReplyPress();
          }),
        },
        isFavorite(message)
          ? {
              title: t('messagingPage.removeFavorite', 'Remove from favorites'),
              icon: 'star-border',
              ...byId((id) => dispatch(removeFavorite(id))),
            }
          : {
              title: t('messagingPage.addFavorite', 'Add to favorites'),
              icon: 'star-border',
              ...byId((id) => dispatch(undoOffer.addFavorite(id))),
            },
        {
          title: t('messagingPage.deleteMessage', 'Delete message'),
          icon: 'delete',
          ...(messageStatus === textBubbleStatusTypes.failed && vehicleMessageId !== null
            ? { onPress: () => dispatch(undoOffer.deleteUnsent(vehicleMessageId)) }
            : byId((id) => dispatch(undoOffer.deleteMessage(id)))),
        },
      ]}
    />
  );
}
