import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { messagingV2ActionThunks } from '@/chat/cache/messagingV2ActionThunks';
import { filterByDate } from '@/chat/display/messageSections';
import { ChatOptionType } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { isChatReachable } from '@/chat/state/chatUser';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { setFavoriteChatFromList } from '@/chat/traffic/favourites';
import { useTimeZone } from '@/core/store/selectors';
import type { AppDispatch } from '@/core/store/storeTypes';
import { DocumentViewerScope } from '../message/ChatContext';
import { ChatMessageItem } from '../message/ChatMessageItem';
import {
  type BubblePosition,
  favMsgOptions,
  MessageOption,
  MessageOptionsMenu,
  type SelectOption,
} from '../message/MessageOptionsMenu';
import { attempt, useChatState } from '../parts/chatHooks';
import { useChatNavigation } from '../parts/chatStack';
import { MessagingEmptyState } from '../parts/emptyStates';
import { MessagingHeader } from '../parts/MessagingHeader';
import { messagingListStyles } from '../parts/messagingListStyles';
import { ChatInfoBanner, DateChip } from '../parts/notices';
import { ChatSnackbar } from '../parts/snackbars';
import { FavoriteSnackbar } from './FavoriteSnackbar';

/** The messages of the open conversation that the driver has marked. */
export function FavoritesPage() {
  return (
    <View style={messagingListStyles.page}>
      <MessagingHeader
        title="pagesNames.favorites"
        placeholder="Favorites messages"
        isChildPage
        showDivider
      />
      <DocumentViewerScope>
        <FavoritesList />
      </DocumentViewerScope>
    </View>
  );
}

function FavoritesList() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useChatNavigation();
  const timeZone = useTimeZone();
  const isReachable = useSelector(isChatReachable);
  const { group, favorites, chats } = useChatState(({ activeGroup }) => activeGroup);
  const sections = useMemo(
    () => filterByDate(withAuthors(favorites, chats), timeZone),
    [favorites, chats, timeZone],
  );
  const [isRead, setRead] = useState(false);
  const [pressed, setPressed] = useState<{ message: ChatRow; position: BubblePosition }>();
  const [switched, setSwitched] = useState<ChatRow>();
  const [showsOffline, setShowsOffline] = useState(false);

  useEffect(() => {
    const read = () => dispatch(messagingV2ActionThunks.getFavoritesData(group.id));
    void attempt('favourites', read).then(() => setRead(true));
  }, [group.id, dispatch]);

  const openOptions = useCallback((message: ChatRow, position: BubblePosition) => {
    setPressed({ message, position });
    setSwitched(undefined);
  }, []);
  const select: SelectOption = (option, message) => {
    setPressed(undefined);
    if (option === MessageOption.goTo) {
      dispatch(messagingV2Actions.setGotoMsgId(message.msg_id));
      return navigation.goBack();
    }
    void attempt('onOptionSelect', () =>
      setFavoriteChatFromList(message, group.jid, group.id, (isDone) => isDone && setSwitched(message)),
    );
  };

  return (
    <View style={ownStyles.fill}>
      <ChatInfoBanner />
      <SectionList
        testID="favoritesList"
        sections={sections}
        keyExtractor={({ msg_id }) => msg_id}
        renderSectionHeader={({ section }) => <DateChip title={section.title} chatFromTop />}
        renderItem={({ item }) => (
          <ChatMessageItem
            item={item}
            showActive={pressed !== undefined}
            onLongPress={openOptions}
            menuSelected={ChatOptionType.FAVORITE}
            showSnackbarMessage={setShowsOffline}
          />
        )}
        ListEmptyComponent={
          isRead ? (
            <MessagingEmptyState
              title={t('messaging2point0.message.info.noFavorites', 'You have not favorited any chat.')}
              icon="star-outline"
            />
          ) : undefined
        }
        contentContainerStyle={messagingListStyles.listContent}
        stickySectionHeadersEnabled={false}
        initialNumToRender={15}
        maxToRenderPerBatch={20}
        windowSize={15}
        bounces={false}
      />
      {pressed && (
        <MessageOptionsMenu
          options={favMsgOptions(pressed.message, select, t, isReachable)}
          config={pressed.position}
          onClose={() => setPressed(undefined)}
        />
      )}
      <FavoriteSnackbar item={switched} setItem={setSwitched} />
      <ChatSnackbar showSnackbar={showsOffline} onSnackbarClose={() => setShowsOffline(false)} />
    </View>
  );
}

/** The service names the conversation as the sender of every favourite, also of the driver's own. */
function withAuthors(favorites: readonly ChatRow[], chats: readonly ChatRow[]): ChatRow[] {
  const authors = new Map(chats.map(({ msg_id, from_id }) => [msg_id, from_id]));
  return favorites.map((row) => ({
    ...row,
    from_id: authors.get(row.msg_id) ?? row.from_id,
    favourite_status: 1,
  }));
}

const ownStyles = StyleSheet.create({ fill: { flex: 1 } });
