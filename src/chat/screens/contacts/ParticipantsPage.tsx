import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Participant } from '@/chat/state/chatTypes';
import type { RootState } from '@/core/store/storeTypes';
import { useContact } from '../parts/avatars';
import { useChatState } from '../parts/chatHooks';
import { MessagingHeader } from '../parts/MessagingHeader';
import { messagingListStyles } from '../parts/messagingListStyles';
import { ContactListItem } from './ContactListItem';

/** The members of the open group. */
export function ParticipantsPage() {
  return (
    <View style={messagingListStyles.page}>
      <MessagingHeader title="pagesNames.participants" placeholder="Participants" isChildPage showDivider />
      <ParticipantsList />
    </View>
  );
}

function ParticipantsList() {
  const members = useChatState(({ activeGroup }) => activeGroup.participants);
  return (
    <FlatList
      testID="participantsList"
      data={members}
      keyExtractor={({ userId }) => String(userId)}
      renderItem={({ item }) => <Member member={item} />}
      contentContainerStyle={styles.list}
    />
  );
}

function Member({ member: { userId, userProfile } }: { member: Participant }) {
  const t = useTranslate();
  const contact = useContact(userId);
  const isOwn = useChatState(({ user }) => user.id === String(userId));
  const ownEmail = useSelector(({ auth }: RootState) => auth.user?.email);
  const nickName = userProfile?.nickName;
  const you = t('messaging2point0.label.participants.you', 'You');
  const person = isOwn
    ? { name: nickName || you, email: ownEmail }
    : {
        name: nickName || t('messaging2point0.label.unknown', 'Unknown'),
        email: contact?.email || t('messaging2point0.label.participants.unknown', 'Unknown'),
      };
  return <ContactListItem item={{ ...contact, ...person }} remark={isOwn && nickName ? you : undefined} />;
}

const styles = StyleSheet.create({ list: { paddingTop: 16 } });
