import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { Message } from './Message';
import { type MessagingState, messagingStartState } from './messagingReducer';

/** The messages are saved in rows of their own, the oldest first: a new message then changes the last row alone. */
export const messagingTransform: SliceTransform<MessagingState> = {
  save: ({ messages, ...rest }) => ({ ...rest, oldestFirst: [...messages].reverse() }),

  load: ({ oldestFirst, ...rest }) => ({
    ...messagingStartState,
    ...rest,
    ...(Array.isArray(oldestFirst) && { messages: [...(oldestFirst as Message[])].reverse() }),
    // Whoever would have taken the loader away ended with the app.
    pushNotificationInfo: {},
  }),

  largeFields: { oldestFirst: 250 },
};
