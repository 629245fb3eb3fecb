import { IconButton } from 'component-kit/basics/IconButton';
import { Image } from 'component-kit/basics/Image';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Avatar } from 'component-kit/indicators/Avatar';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { isDirectoryWhole, type Partner, partnerOf } from '@/chat/display/partners';
import { getConversationId } from '@/chat/formats/conversationItems';
import { ConversationType, gdpr } from '@/chat/state/chatCodes';
import type { Contact, ConversationItem } from '@/chat/state/chatTypes';
import { useChatState } from './chatHooks';

/** "John Smith" gives "JS", "John" gives "JO". */
export function getInitials(name?: string | null): string {
  if (!name) return gdpr.userUnKnown;
  const letters = [...(name.match(/(^\S\S?|\b\S)/gu) ?? []).join('')];
  return [...letters.slice(0, 1), ...letters.slice(1).slice(-1)].join('').toUpperCase();
}

const directories = new WeakMap<readonly Contact[], Map<string, Contact>>();

/** All rows of a list ask at every change of the state, so the contacts are indexed once for each directory. */
export function useContact(id: string | number | undefined): Contact | undefined {
  return useChatState(({ contacts: { users } }) => {
    let byId = directories.get(users);
    if (!byId) {
      byId = new Map([...users].reverse().map((user) => [String(user.id), user]));
      directories.set(users, byId);
    }
    return byId.get(String(id));
  });
}

/** The other side of a conversation. A person who has left is named so in the driver's language. */
export function usePartner(item: ConversationItem): Partner {
  const t = useTranslate();
  const contact = useContact(getConversationId(item));
  const isWhole = useChatState(({ contacts }) => isDirectoryWhole(contacts));
  const { name, isRemoved } = partnerOf(item, contact, isWhole);
  return { name: isRemoved ? t('messaging2point0.gdpr.userUnknown', 'User unknown') : name, isRemoved };
}

interface PersonAvatarProps {
  name?: string | null;
  picture?: string | null;
  testID: string;
}

/** The person's picture or, without one, the initials. */
export function PersonAvatar({ name, picture, testID }: PersonAvatarProps) {
  const { blue } = useTheme().colors.tokens.decorative;
  return (
    <Avatar
      testID={testID}
      size={40}
      source={picture ? { uri: picture } : undefined}
      title={getInitials(name)}
      titleStyle={avatarStyles.initials}
      containerStyle={{ backgroundColor: blue }}
    />
  );
}

/** The picture of the other side. A group shows its first three members. */
export function ConversationAvatar({ item }: { item: ConversationItem }) {
  const { blue } = useTheme().colors.tokens.decorative;
  const contact = useContact(getConversationId(item));
  const { name, isRemoved } = usePartner(item);
  const picture = isRemoved ? undefined : item.image || contact?.avatar;
  const [first, second, third] = item.chat_type === ConversationType.GROUP ? (item.participants ?? []) : [];

  if (first) {
    return (
      <View testID="groupAvatar" style={avatarStyles.group}>
        <MemberTile userId={first.userId} />
        <View style={avatarStyles.column}>
          <MemberTile userId={second?.userId} />
          {third && <MemberTile userId={third.userId} />}
        </View>
      </View>
    );
  }
  if (picture) return <PersonAvatar testID="conversationAvatar" name={name} picture={picture} />;
  return (
    <IconButton testID="personIcon" size="large" color={blue}>
      <Icon>person</Icon>
    </IconButton>
  );
}

function MemberTile({ userId }: { userId?: string }) {
  const { decorative, icon } = useTheme().colors.tokens;
  const picture = useContact(userId)?.avatar;
  return (
    <View testID="memberTile" style={[avatarStyles.tile, { backgroundColor: decorative.blue }]}>
      {picture ? (
        <Image source={{ uri: picture }} style={StyleSheet.absoluteFill} />
      ) : (
        <Icon fontSize={14} color={icon.contrast}>
          person
        </Icon>
      )}
    </View>
  );
}

const avatarStyles = StyleSheet.create({
  initials: { fontSize: 15 },
  group: { width: 40, height: 40, borderRadius: 20, overflow: 'hidden', flexDirection: 'row', gap: 1 },
  column: { flex: 1, gap: 1 },
  tile: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
