import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { Message } from './Message';
import { type MessagingState, messagingStartState } from './messagingReducer';

/** The messages are saved in rows of their own, oldest first, so that a new message changes only the last row. */
export const messagingTransform: SliceTransform<MessagingState> = {
  save: ({ messages, ...rest }) => ({ ...rest, oldestFirst: [...messages].reverse() }),

  load: ({ oldestFirst, ...rest }) => ({
    ...messagingStartState,
    ...rest,
    ...(Array.isArray(oldestFirst) && { messages: [...(oldestFirst as Message[])].reverse() }),
    // The loader would stay: the code that hides it ended with the last run.
    pushNotificationInfo: {},
  }),

  largeFields: { oldestFirst: 250 },
};
