import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { handleChatLoader } from '@/chat/media/attachments';
import { messagingInstance } from '@/chat/service/messagingInstance';
import type { Contact } from '@/chat/state/chatTypes';
import { UMMessageTypes, umSender } from '@/chat/traffic/directory';
import { BriefLoader } from '@/core/screens/BriefLoader';
import { dispatchConversationDetailsFromID } from '../list/openConversation';
import { attempt, useChatState, useDelay, useIsOnline } from '../parts/chatHooks';
import { showChatPage, useChatNavigation } from '../parts/chatStack';
import { MessagingEmptyState, MessagingErrorState } from '../parts/emptyStates';
import { MessagingHeader } from '../parts/MessagingHeader';
import { messagingListStyles } from '../parts/messagingListStyles';
import { MessagingSearchBar } from '../parts/search';
import { ContactListItem } from './ContactListItem';

const searchDelay = 2000;

/** The people with whom the driver can begin a chat. */
export function ContactPage() {
  const isOnline = useIsOnline();
  const isLoading = useChatState(({ showLoader }) => showLoader);

  const fetchContacts = useEffectEvent(() => {
    if (!isOnline) return;
    handleChatLoader(true);
    void attempt('syncContacts', () => messagingInstance.syncContacts());
  });
  useEffect(() => fetchContacts(), []);

  return (
    <View style={messagingListStyles.page}>
      {/* Once the network has gone, no answer would end the wait. */}
      <BriefLoader isLoading={isLoading && isOnline} />
      <MessagingHeader
        title="messaging2point0.action.newChat"
        placeholder="New chat"
        isChildPage
        showDivider
      />
      <ContactsList />
    </View>
  );
}

function ContactsList() {
  const navigation = useChatNavigation();
  const list = useRef<FlatList<Contact>>(null);
  const delay = useDelay(searchDelay);
  const users = useChatState(({ contacts }) => contacts.users);
  const ownId = useChatState(({ user }) => user.id);
  const everybody = useMemo(() => users.filter(({ id }) => id !== ownId), [users, ownId]);
  const [text, setText] = useState('');
  /** The search word. It still holds when the directory changes. */
  const [wanted, setWanted] = useState('');
  const shown = useMemo(() => everybody.filter((contact) => isFoundBy(wanted, contact)), [everybody, wanted]);

  const search = (word: string) => {
    setText(word);
    delay.start(() => {
      setWanted(word);
      list.current?.scrollToOffset({ offset: 0, animated: true });
    });
  };
  const clear = () => {
    setText('');
    delay.cancel();
    setWanted('');
  };
  const choose = (contact: Contact) => {
    dispatchConversationDetailsFromID(contact);
    showChatPage(navigation);
  };

  return (
    <>
      {(everybody.length > 0 || text !== '') && (
        <View style={styles.search}>
          <MessagingSearchBar testId="ContactsSearchBar" value={text} onSearch={search} onClear={clear} />
        </View>
      )}
      <FlatList
        ref={list}
        testID="contactsList"
        data={shown}
        extraData={text}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <ContactListItem item={item} searchWord={text} onPress={choose} showDivider />
        )}
        ListEmptyComponent={<NoContacts isSearching={text !== ''} />}
        contentContainerStyle={messagingListStyles.listContent}
        keyboardShouldPersistTaps="handled"
      />
    </>
  );
}

function isFoundBy(word: string, { name, first_name, last_name, email }: Contact): boolean {
  return [name, first_name, last_name, email].some((field) =>
    (field ?? '').toLowerCase().includes(word.toLowerCase()),
  );
}

function NoContacts({ isSearching }: { isSearching: boolean }) {
  const t = useTranslate();
  const isLoaded = useChatState(({ contacts }) => contacts.isSuccess);
  const isRegistered = useChatState(({ sdkSyncState }) => sdkSyncState.registered);
  if (isSearching) {
    return (
      <MessagingEmptyState
        title={t('messaging2point0.message.info.title.noResults', 'No results found')}
        subtitle={t(
          'messaging2point0.message.info.subtitle.noResults',
          'We could not find what you are looking\nfor Please try another keyword',
        )}
        icon="search"
      />
    );
  }
  if (isLoaded)
    return <MessagingEmptyState title={t('messaging2info.loading', 'Loading...')} icon="search" />;
  return (
    <MessagingErrorState
      onRetryAction={() => isRegistered && attempt('users', () => umSender(UMMessageTypes.USERS))}
    />
  );
}

const styles = StyleSheet.create({ search: { paddingHorizontal: 16, paddingVertical: 8 } });
