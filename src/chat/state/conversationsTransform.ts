import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import {
  ActiveUser,
  type ConversationsState,
  initialState,
  mediaPreviewFiles,
  sdkSyncState,
} from './conversationsState';

export const conversationsTransform: SliceTransform<ConversationsState> = {
  save: ({ db: _db, ...slice }) => ({
    ...slice,
    // The messages are read from the cache again: a conversation can hold thousands.
    activeGroup: { ...slice.activeGroup, chats: [], favorites: [], isLoaded: false },
    // Left empty, since the addresses of these pictures hold the chat token.
    mediaPreviewFiles,
    // A person who was typing has stopped long ago, and nobody will report that.
    typing: {},
  }),
  load(stored) {
    const slice = stored as Partial<ConversationsState>;
    return {
      ...initialState,
      ...slice,
      db: undefined,
      user: { ...ActiveUser, ...slice.user },
      sdkSyncState: { ...sdkSyncState, ...slice.sdkSyncState },
    };
  },
  largeFields: {
    groups: 10,
    'contacts.users': 250,
    queue: 1,
    attachments: 1,
    readMsgList: 500,
    'search.searchChatsResult': 500,
  },
};
