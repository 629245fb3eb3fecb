import { useDispatch, useStore } from 'react-redux';
import { getConversationId } from '@/chat/formats/conversationItems';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import type { RootState } from '@/core/store/storeTypes';
import { useChatState } from '../parts/chatHooks';

/**
 * The text that the driver has typed for the open conversation. Its chat page and its send page share it. It is saved,
 * since the system may end the app while he takes a picture or looks something up.
 */
export function useTypedText(): [text: string, change: (next: (now: string) => string) => void] {
  const dispatch = useDispatch();
  const store = useStore<RootState>();
  const id = useChatState(({ conversation }) => getConversationId(conversation) ?? '');
  const text = useChatState(({ typedTexts }) => typedTexts[id] ?? '');
  const change = (next: (now: string) => string) => {
    const now = store.getState().conversations.typedTexts[id] ?? '';
    dispatch(messagingV2Actions.setTypedText(id, next(now)));
  };
  return [text, change];
}
