import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useInsets } from 'component-kit/overlay/useInsets';
import { useDispatch } from 'react-redux';
import { ChatOptionType, ConversationType } from '@/chat/state/chatCodes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { useChatState } from '../parts/chatHooks';
import { FloatingMenu } from '../parts/FloatingMenu';

/** The menu of the chat page's header. It puts the choice into the state, where the page finds it. */
export function ChatMoreOptionsMenu() {
  const t = useTranslate();
  const dispatch = useDispatch();
  const { top } = useInsets();
  const isOpen = useChatState(({ showMoreOptions }) => showMoreOptions);
  const isGroup = useChatState(({ activeGroup }) => activeGroup.group.type === ConversationType.GROUP);
  if (!isOpen) return null;

  const choose = (option?: ChatOptionType) => dispatch(messagingV2Actions.toggleMoreOptions(false, option));
  const choice = (option: ChatOptionType, title: string) => ({
    title,
    testID: `menuItem${option}`,
    onPress: () => choose(option),
  });
  const members = choice(
    ChatOptionType.PARTICIPANTS,
    t('messaging2point0.menu.participants', 'Participants'),
  );
  return (
    <FloatingMenu
      testID="MoreMenuOptions"
      place={{ top: top + 24, end: 16, width: 192 }}
      onClose={() => choose()}
      choices={[
        choice(ChatOptionType.FAVORITE, t('messaging2point0.menu.favoriteMessages', 'Favorites messages')),
        choice(ChatOptionType.UNREAD, t('messaging2point0.menu.setUnread', 'Set unread')),
        choice(ChatOptionType.SEARCH, t('messaging2point0.menu.search', 'Search')),
        ...(isGroup ? [members] : []),
      ]}
    />
  );
}
