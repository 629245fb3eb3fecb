import { createContext, type Dispatch, type ReactNode, type SetStateAction, use, useState } from 'react';
import { getConversationId } from '@/chat/formats/conversationItems';
import { useChatState } from '../parts/chatHooks';

type Texts = Readonly<Partial<Record<string, string>>>;

const TypedTexts = createContext<[Texts, Dispatch<SetStateAction<Texts>>]>([{}, () => {}]);

/** Holds the unsent texts above the pages, so that a text outlives the page on which it was typed. */
export function TypedTextScope({ children }: { children: ReactNode }) {
  return <TypedTexts value={useState<Texts>({})}>{children}</TypedTexts>;
}

/** The text that this driver has typed for the open conversation. Its chat page and its send page share it. */
export function useTypedText(): [text: string, change: (next: (now: string) => string) => void] {
  const [texts, setTexts] = use(TypedTexts);
  const key = useChatState(({ user, conversation }) => `${user.id} ${getConversationId(conversation)}`);
  return [texts[key] ?? '', (next) => setTexts((all) => ({ ...all, [key]: next(all[key] ?? '') }))];
}
