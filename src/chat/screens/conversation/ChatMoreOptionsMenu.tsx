import { Menu } from 'component-kit/basics/Menu';
import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { MenuItem } from 'component-kit/layout/MenuItem';
import { StyleSheet } from 'react-native';
import { useDispatch } from 'react-redux';
import { ChatOptionType, ConversationType } from '@/chat/state/chatCodes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { useChatState } from '../parts/chatHooks';

/** The menu of the chat page's header. The choice goes into the state, where the page finds it. */
export function ChatMoreOptionsMenu() {
  const t = useTranslate();
  const dispatch = useDispatch();
  const isOpen = useChatState(({ showMoreOptions }) => showMoreOptions);
  const isGroup = useChatState(({ activeGroup }) => activeGroup.group.type === ConversationType.GROUP);
  if (!isOpen) return null;

  const choose = (option?: ChatOptionType) => dispatch(messagingV2Actions.toggleMoreOptions(false, option));
  const row = (option: ChatOptionType, text: string) => (
    <MenuItem testID={`menuItem${option}`} value={option} onPress={() => choose(option)}>
      <Typography variant="body1" style={styles.text}>
        {text}
      </Typography>
    </MenuItem>
  );
  return (
    <Dialog open onBackdropPress={() => choose()} containerStyle={styles.corner}>
      <Menu testID="MoreMenuOptions" open containerStyle={styles.menu}>
        {row(ChatOptionType.FAVORITE, t('messaging2point0.menu.favoriteMessages', 'Favorites messages'))}
        {row(ChatOptionType.UNREAD, t('messaging2point0.menu.setUnread', 'Set unread'))}
        {row(ChatOptionType.SEARCH, t('messaging2point0.menu.search', 'Search'))}
        {isGroup && row(ChatOptionType.PARTICIPANTS, t('messaging2point0.menu.participants', 'Participants'))}
      </Menu>
    </Dialog>
  );
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', top: 24, end: 16, width: 224, margin: 0, backgroundColor: 'transparent' },
  menu: { borderWidth: 0 },
  text: { flexShrink: 1 },
});
