import { CommonActions, useNavigation } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import type { Media } from '@/chat/state/chatCodes';
import type { Attachment, ChatRow, PictureRecord } from '@/chat/state/chatTypes';
import { PageNames } from '@/core/pages/PageNames';

/** The pages of the chat, and the parameters of each. Which conversation they show is in the state. */
export type ChatStack = {
  Conversations: undefined;
  ContactPage: undefined;
  ChatPage: undefined;
  ImagePreviewPage: ImagePreviewParams | undefined;
  FavoritesPage: undefined;
  InfoPage: { item: ChatRow };
  Participants: undefined;
  NavigationPage: undefined;
};

interface ImagePreviewParams {
  /** Files that the driver is about to send, or with `isPreview` the pictures of a message. */
  images?: readonly PreviewFile[];
  type?: Media;
  isPreview?: boolean;
}

export type PreviewFile = Attachment | PictureRecord;

export type ChatNavigation = StackNavigationProp<ChatStack>;

export const useChatNavigation = () => useNavigation<ChatNavigation>();

/** Opens a new chat page right above the list, whichever pages were open. */
export function showChatPage(navigation: ChatNavigation): void {
  navigation.dispatch((stack) =>
    CommonActions.reset({
      ...stack,
      index: 1,
      routes: [...stack.routes.slice(0, 1), { name: PageNames.ChatPage }],
    }),
  );
}
