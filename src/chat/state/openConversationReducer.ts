import { ChatOptionType } from './chatCodes';
import * as lists from './chatListUpdaters';
import { ActiveSearch, type ConversationsState } from './conversationsState';
import type { ChatAction, UnreadInfo } from './messagingV2Actions';
import { messagingV2ActionTypes as types } from './messagingV2ActionTypes';

type State = ConversationsState;

/** Handles what happens inside the open conversation, for `conversationsReducer`. */
export function openConversationReducer(last: State, action: ChatAction): State {
  const state = changeConversation(last, action);
  const { chats } = state.activeGroup;
  return chats === last.activeGroup.chats
    ? state
    : { ...state, typedTexts: withoutSent(state.typedTexts, chats) };
}

function changeConversation(state: State, action: ChatAction): State {
  const { chats = [], favorites, group } = state.activeGroup;
  switch (action.type) {
    case types.setChats:
      return {
        ...state,
        activeGroup: { ...action.payload, chats: lists.updateViewFileStatus(action.payload.chats) },
        showLoader: false,
      };
    case types.activeGroupChats:
      return withGroup(state, { chats: action.payload });
    case types.addChatMessage:
      return withGroup(state, { chats: [action.payload, ...chats] });
    case types.updateSentMsgStatus:
      return withGroup(state, { chats: lists.updatedChats(chats, action.payload, action.state) });
    case types.deletedChatMessage:
      return withGroup(state, { chats: lists.updateUnsendChat(chats, action.payload) });
    case types.favoriteChatMessage:
      return withGroup(state, { chats: lists.updateFavoriteChat(chats, action.payload) });
    case types.setFavorites:
      return withGroup(state, { favorites: lists.clearFavoritesViewFlag(action.payload) });
    case types.getParticipants:
      return withGroup(state, { participants: action.payload });
    case types.updateMediaStatus:
      return withGroup(state, { chats: lists.updateMediaFileUrl(chats, action.payload) });
    case types.updateDownloadStatus:
      return {
        ...withGroup(state, {
          chats: lists.updatedDownloadStatus(chats, action.payload),
          favorites: lists.updatedDownloadStatus(favorites, action.payload),
        }),
        ...(action.state && {
          mediaPreviewFiles: lists.updateMediaFiles(state.mediaPreviewFiles, action.payload),
        }),
      };

    case types.unreadMessageInfo:
      return countUnread(state, action.payload, action.reset, action.id);
    case types.activeGroupUnreadMsgCount: {
      const { count, addCountValue } = action.payload;
      const { totalUnreadCount } = state.activeConversation;
      return withUnread(state, {
        totalUnreadCount: addCountValue ? totalUnreadCount + addCountValue : count,
      });
    }
    case types.newMessageOverlay: {
      const { msgId, index = null } = action.payload;
      // The header keeps its place until it is cleared.
      if (state.newMessageOverlay.messageId && msgId) return state;
      return {
        ...state,
        newMessageOverlay: { messageId: msgId, lastUnreadMessageIndex: index, showUnreadMessageHeader: true },
      };
    }
    case types.chatScrollOffsetValue:
      return { ...state, chatScrollOffsetPosition: action.payload };
    case types.setGotoMsgId:
      return { ...state, gotoMsgId: action.payload };

    case types.showMoreOptions: {
      const { show, menu } = action.payload;
      return {
        ...withGroup(state, { menu }),
        showMoreOptions: show,
        groups: lists.updateUnreadConversation(
          state.groups,
          group.id,
          menu === ChatOptionType.UNREAD ? 1 : 0,
        ),
        showUnreadToast: false,
      };
    }
    case types.setAttachments:
      return { ...state, attachments: action.payload.files, attachmentType: action.payload.fileType };
    case types.setMediaPreviewItems:
      return { ...state, mediaPreviewFiles: action.payload };
    case types.updateReplyDraftMessages:
      return {
        ...state,
        replyDraftMessages: lists.updateReplyDrafts(action.payload, state.replyDraftMessages),
      };
    case types.setTypedText: {
      const { conversationId, typed } = action.payload;
      const { [conversationId]: _last, ...others } = state.typedTexts;
      return { ...state, typedTexts: typed.text ? { ...others, [conversationId]: typed } : others };
    }

    case types.searchConversationResults: {
      const [first] = action.payload;
      return withSearch(state, {
        searchChatsResult: action.payload,
        searchText: action.searchKeyword,
        searchHighlightMessageId: first?.msg_id ?? '',
        searchHighlightIndex: first?.index ?? -1,
      });
    }
    case types.searchConversationIndex: {
      const searchPosition = state.search.searchPosition + (action.payload ? 1 : -1);
      const hit = state.search.searchChatsResult[searchPosition];
      if (!hit) return state;
      return withSearch(state, {
        searchPosition,
        searchHighlightIndex: hit.index,
        searchHighlightMessageId: hit.msg_id,
      });
    }
    case types.resetSearchConversation:
      return { ...state, search: ActiveSearch, showSnackBar: false };
    case types.showConversationSnackBar:
      return { ...state, showSnackBar: action.payload };
    default:
      return state;
  }
}

/** A text leaves the field with its message, even if the app has ended between the two. */
const withoutSent = (typedTexts: State['typedTexts'], chats: readonly { msg_id: string }[] = []) =>
  Object.fromEntries(
    Object.entries(typedTexts).filter(([, typed]) => !chats.some(({ msg_id }) => msg_id === typed?.msgId)),
  );

const withGroup = (state: State, fields: Partial<State['activeGroup']>): State => ({
  ...state,
  activeGroup: { ...state.activeGroup, ...fields },
});

const withSearch = (state: State, fields: Partial<State['search']>): State => ({
  ...state,
  search: { ...state.search, ...fields },
});

const withUnread = (state: State, fields: Partial<State['activeConversation']>): State => ({
  ...state,
  activeConversation: { ...state.activeConversation, ...fields },
});

function countUnread(state: State, info: UnreadInfo, reset: boolean, headerId: string | null): State {
  const { totalUnreadCount, showOverlayButton } = state.activeConversation;
  const unreadIds = state.activeConversation.unreadMsgId ?? [];
  const messageId = info.messageId ?? '';
  const isRead = info.count === -1;
  const isNewlyRead = isRead && !state.readMsgList.includes(messageId);
  const left = Math.max(0, totalUnreadCount - 1);
  let next = isNewlyRead
    ? withUnread({ ...state, readMsgList: [...state.readMsgList, messageId] }, { totalUnreadCount: left })
    : state;

  if (reset || (isRead && totalUnreadCount <= 0)) return withUnread(next, { showOverlayButton: false });
  if (isRead) {
    const place = unreadIds.indexOf(messageId);
    const hidesButton = isNewlyRead && (!info.recallMessage || left === 0);
    next = withUnread(next, {
      unreadMsgId: unreadIds.filter((_, index) => index !== place),
      showOverlayButton: showOverlayButton && !hidesButton,
    });
  } else if (messageId) {
    next = withUnread(next, {
      totalUnreadCount: totalUnreadCount + 1,
      unreadMsgId: [...unreadIds, messageId],
      showOverlayButton: info.showOverlayMessage ?? showOverlayButton,
    });
  }
  if (!headerId) return next;
  return {
    ...withUnread(next, { showOverlayButton: false }),
    newMessageOverlay: { ...next.newMessageOverlay, messageId: headerId },
  };
}
