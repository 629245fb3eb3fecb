import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { ActiveUser, type ConversationsState, initialState, mediaPreviewFiles } from './conversationsState';

export const conversationsTransform: SliceTransform<ConversationsState> = {
  save: ({ db: _db, ...slice }) => ({
    ...slice,
    // They are in the cache, and are read from there again: a conversation can hold thousands.
    activeGroup: { ...slice.activeGroup, chats: [], favorites: [], isLoaded: false },
    // The addresses of these pictures hold the chat token.
    mediaPreviewFiles,
    // Whoever was writing has long stopped, and nobody will say so.
    typing: {},
  }),
  load(stored) {
    const slice = stored as Partial<ConversationsState>;
    return { ...initialState, ...slice, db: undefined, user: { ...ActiveUser, ...slice.user } };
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
