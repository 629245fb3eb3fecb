import { useDispatch, useStore } from 'react-redux';
import { getConversationId } from '@/chat/formats/conversationItems';
import type { TypedText } from '@/chat/state/chatTypes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import type { RootState } from '@/core/store/storeTypes';
import { newUuid } from '@/core/utils/uuid';
import { useChatState } from '../parts/chatHooks';

const noText: TypedText = { text: '', msgId: '' };

/**
 * The text that the driver has typed for the open conversation. Its chat page and its send page share it. It is saved,
 * since the system may end the app while he takes a picture or looks something up.
 */
export function useTypedText(): [typed: TypedText, change: (next: (now: string) => string) => void] {
  const dispatch = useDispatch();
  const store = useStore<RootState>();
  const id = useChatState(({ conversation }) => getConversationId(conversation) ?? '');
  const typed = useChatState(({ typedTexts }) => typedTexts[id] ?? noText);
  const change = (next: (now: string) => string) => {
    const { text } = store.getState().conversations.typedTexts[id] ?? noText;
    dispatch(messagingV2Actions.setTypedText(id, { text: next(text), msgId: newUuid() }));
  };
  return [typed, change];
}
