import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { messagingV2Actions } from '../state/messagingV2Actions';
import { useChatState, useDelay } from './parts/chatHooks';
import { PageSnackbar } from './parts/snackbars';

interface IncomingChatSnackbarProps {
  /** Whether the bar stands on a page that covers the main screen. `disableModal` closes that page. */
  isNestedPage?: boolean;
  disableModal?: () => void;
}

const pause = 200;

/** Names the senders of new messages, one after the other, to a driver who is on another page. */
export function IncomingChatSnackbar({ isNestedPage = false, disableModal }: IncomingChatSnackbarProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const afterPause = useDelay(pause);
  const entry = useChatState(({ inComingMessages }) => inComingMessages[0]);
  const isSynced = useChatState(({ sdkSyncState }) => sdkSyncState.recentChat);
  const isChatOnView = useSelector(
    ({ mainNavigation }: RootState) => mainNavigation.visiblePageId === PageIds.Conversations,
  );

  useEffect(() => {
    if (!entry) return;
    if (isChatOnView) dispatch(messagingV2Actions.inComingMessages([]));
    // A count of 0: all messages of this sender have been recalled.
    else if (entry.count <= 0) dispatch(dropNotice(entry.conversation_id));
  }, [entry, isChatOnView, dispatch]);

  if (!entry || entry.count <= 0 || isChatOnView || !isSynced) return null;
  const { conversation_id: id, count, nickName } = entry;
  const lead =
    count === 1
      ? t('messaging2info.snackBar.newMessage', 'New message from ')
      : `${count} ${t('messaging2info.snackBar.newMessages', 'New messages from ')}`;

  const view = () => {
    dispatch(messagingV2Actions.setConversationId(id));
    // The list of conversations opens the one in `conversationId`.
    dispatch(
      mainNavigationActions.changeCurrentPage(PageNames.Conversations, PageIds.Conversations, true, id),
    );
    if (isNestedPage) disableModal?.();
  };
  return (
    <PageSnackbar
      key={id}
      testID="messageSnackBar"
      open
      message={`${lead} ${nickName ?? ''}`}
      action={t('messaging2info.snackBar.action', 'View')}
      autoHideDuration={4000}
      closeButtonAvailable={false}
      bottom={80}
      onClose={({ reason }) =>
        afterPause.start(reason === 'actionclick' ? view : () => dispatch(dropNotice(id)))
      }
    />
  );
}

const dropNotice =
  (conversationId: string): AppThunk =>
  (dispatch, getState) => {
    const entries = getState().conversations.inComingMessages;
    const others = entries.filter(({ conversation_id }) => conversation_id !== conversationId);
    if (others.length < entries.length) dispatch(messagingV2Actions.inComingMessages(others));
  };
