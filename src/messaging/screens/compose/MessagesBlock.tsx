import { Fab } from 'component-kit/basics/Fab';
import { IconButton } from 'component-kit/basics/IconButton';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { alertNotSent } from '@/core/utils/alerts';
import { sendDraft } from '@/messaging/data/sendTextMessage';
import { messagingTabs } from '@/messaging/state/messageConstants';
import { messagingActions } from '@/messaging/state/messagingActions';
import { onBackKey } from '@/platform/input/backKey';
import { hideKeyboard } from '@/platform/input/keyboard';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { MessagesListBlock } from '../list/MessagesListBlock';
import { useChange, useMessaging } from '../useMessaging';
import { AttachmentDialogs } from './AttachmentDialogs';
import { AttachmentThumbnailBlock, SelectAddressee, useAddressee } from './ComposeParts';
import { useAttachments } from './useAttachments';

const longestText = 1320;

/** All messages, and below them the field for a new one. A phone shows the field only on demand. */
export function MessagesBlock({ isOnView }: { isOnView: boolean }) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isTablet = useIsTablet();
  const messages = useMessaging('messages');
  const isSearching = useMessaging('toggleSearchIsVisible');
  const replyMessageId = useMessaging('replyMessageId');
  const isReplyAsked = useMessaging('onReply');
  const isTabChosen = useSelector(
    ({ mainNavigation, messagingReducer }: RootState) =>
      mainNavigation.visiblePageId === PageIds.Messaging &&
      messagingReducer.tabIndex === messagingTabs.messages,
  );
  const addressee = useAddressee();
  const attachments = useAttachments(isOnView);
  const field = useRef<TextInputInstance>(null);
  const [text, setText] = useState('');
  const [isOpen, setOpen] = useState(false);
  const [isSending, setSending] = useState(false);
  const [buttonVariant, setButtonVariant] = useState<'extended' | 'round'>('extended');
  const { images, documentType } = attachments;
  const hasContent = text.trim() !== '' || images.length > 0;

  const open = () => {
    isSignOutProfileEnabled();
    dispatch(messagingActions.updateMenuVisible(false));
    if (!isTablet) dispatch(mainNavigationActions.keyBoardVisible(true));
    setOpen(true);
    // The field can take the focus only when the sheet with the options has closed.
    setTimeout(() => field.current?.focus());
  };
  const close = () => {
    if (isOpen) addressee.choose(undefined);
    addressee.setOpen(false);
    setOpen(false);
    dispatch(messagingActions.updateReplyMessageId());
    dispatch(showTabBar());
  };

  const send = async () => {
    isSignOutProfileEnabled();
    addressee.setOpen(false);
    hideKeyboard();
    if (!addressee.chosen) return addressee.miss();
    setSending(true);
    try {
      await dispatch(
        sendDraft({ text: text.trim(), addressee: addressee.chosen, images, documentType, replyMessageId }),
      );
      setText('');
      attachments.clear();
      close();
    } catch (error) {
      logger.error(LogFeatures.MESSAGING, 'MessagesBlock | SENDMESSAGE', error);
      alertNotSent();
    }
    setSending(false);
  };

  useChange(isOnView && isReplyAsked, () => {
    if (!isReplyAsked) return;
    open();
    dispatch(messagingActions.updateReplyAction(false));
  });
  // Only when the tab changes: after a look at the permissions page, the driver comes back to the message that he was
  // writing.
  useChange(isTabChosen, () => addressee.choose(undefined));
  useChange(isOnView, () => {
    if (isOnView) return;
    field.current?.blur();
    attachments.setStep(undefined);
    dispatch(showTabBar());
  });
  useChange(isSearching, () => dispatch(showTabBar()));

  const goBack = useEffectEvent(() => isOnView && isOpen && close());
  useEffect(() => {
    // A reply that was begun before the app was ended does not belong to the next message.
    dispatch(messagingActions.updateReplyMessageId());
    const stopBackKey = onBackKey(() => {
      goBack();
      return false;
    });
    return () => {
      stopBackKey();
      dispatch(showTabBar());
    };
  }, [dispatch]);

  const attachButton = attachments.canAttach && (
    <IconButton
      testID="attachButton"
      size="small"
      onPress={() => {
        isSignOutProfileEnabled();
        addressee.setOpen(false);
        attachments.setStep(attachments.canPicture ? 'options' : 'documentType');
      }}
    >
      <Icon>attach-file</Icon>
    </IconButton>
  );
  return (
    <>
      <MessagesListBlock
        tab="messages"
        isOnView={isOnView}
        messages={messages}
        onScrolled={setButtonVariant}
        onReplyPress={open}
        onSelectClose={() => {
          if (!hasContent) return close();
          addressee.setOpen(false);
          hideKeyboard();
          dispatch(showTabBar());
        }}
      />
      {!isSearching && (isOpen || isTablet) && (
        // What is added while the message is being sent would neither go with it nor stay.
        <View style={[styles.area, isSending && styles.untouchable]}>
          <SelectAddressee addressee={addressee} />
          {images.length > 0 && <AttachmentThumbnailBlock attachments={attachments} />}
          <View style={styles.row}>
            <TextField
              testID="messageField"
              inputRef={field}
              multiline
              isCompact
              maxLength={longestText}
              disabled={isSending}
              placeholder={t('messagingPage.messagePlaceHolder', 'Type message')}
              value={text}
              onFocus={() => addressee.setOpen(false)}
              onChangeText={(typed) => {
                isSignOutProfileEnabled();
                addressee.setOpen(false);
                setText(typed);
              }}
              startAdornment={attachButton}
              containerStyle={styles.field}
            />
            <IconButton
              testID="sendMessageButton"
              color="contained"
              disabled={!hasContent || isSending || attachments.isTakingIn}
              onPress={() => void send()}
              style={styles.send}
            >
              <Icon>send</Icon>
            </IconButton>
          </View>
        </View>
      )}
      {!isSearching && !isOpen && !isTablet && (
        <Fab
          testID="newMessageButton"
          color="primary"
          variant={buttonVariant}
          extendedText={t('messagingPage.newFloatingButton', 'New')}
          icon={<Icon>add</Icon>}
          onPress={open}
          containerStyle={styles.newButton}
        />
      )}
      <AttachmentDialogs attachments={attachments} isOnView={isOnView} />
    </>
  );
}

/**
 * The tab bar was hidden for a keyboard. A device with a hardware keyboard never reports that the keyboard has closed.
 */
const showTabBar = (): AppThunk => (dispatch, getState) => {
  if (getState().mainNavigation.keyBoardVisible) dispatch(mainNavigationActions.keyBoardVisible(false));
};

const styles = StyleSheet.create({
  area: { paddingTop: 4 },
  untouchable: { pointerEvents: 'none' },
  row: { flexDirection: 'row', alignItems: 'flex-end', margin: 16, marginTop: 8, marginBottom: 12, gap: 8 },
  field: { flex: 1, marginBottom: 2 },
  send: { width: 48, height: 48, borderRadius: 24 },
  newButton: { position: 'absolute', bottom: 16, end: 16 },
});
