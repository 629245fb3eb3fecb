import { Divider } from 'component-kit/basics/Divider';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { Contact } from '@/chat/state/chatTypes';
import { useIsTablet } from '@/core/store/selectors';
import { PersonAvatar } from '../parts/avatars';
import { HighlightText } from '../parts/search';

type Person = Partial<Pick<Contact, 'name' | 'email' | 'avatar'>>;

interface ContactListItemProps<Item extends Person> {
  item: Item;
  /** Stands in brackets after the name. The initials leave it out. */
  remark?: string;
  onPress?: (item: Item) => void;
  searchWord?: string;
  showDivider?: boolean;
}

/** A person's name and address, side by side on a tablet. */
export function ContactListItem<Item extends Person>({
  item,
  remark,
  onPress,
  searchWord,
  showDivider = false,
}: ContactListItemProps<Item>) {
  const isTablet = useIsTablet();
  const name = remark ? `${item.name} (${remark})` : item.name;
  return (
    <PersonRow
      kind="contact"
      person={item}
      onPress={onPress && (() => onPress(item))}
      showDivider={showDivider}
    >
      <View style={[contactItemStyles.text, isTablet && contactItemStyles.half]}>
        <HighlightText id="name" text={name} highlightText={searchWord} variant="body1Semibold" />
      </View>
      <View style={[contactItemStyles.text, isTablet && contactItemStyles.half]}>
        <HighlightText id="email" text={item.email} highlightText={searchWord} />
      </View>
    </PersonRow>
  );
}

/** A member in the list of those who have read a message, or of those who have not. */
export function ChatInfoListItem<Item extends Person>({
  item,
  onPress,
}: Pick<ContactListItemProps<Item>, 'item' | 'onPress'>) {
  return (
    <PersonRow kind="chatInfo" person={item} onPress={onPress && (() => onPress(item))} showDivider>
      <HighlightText id="name" text={item.name} />
    </PersonRow>
  );
}

interface PersonRowProps {
  kind: 'contact' | 'chatInfo';
  person: Person;
  onPress?: () => void;
  showDivider: boolean;
  children: ReactNode;
}

function PersonRow({ kind, person, onPress, showDivider, children }: PersonRowProps) {
  const { active } = useTheme().colors.tokens.surface.state;
  const isTablet = useIsTablet();
  return (
    <>
      <Pressable
        testID={`${kind}Button`}
        role={onPress && 'button'}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => pressed && { backgroundColor: active }}
      >
        <View testID={`${kind}ListItem`} style={[contactItemStyles.row, { minHeight: isTablet ? 66 : 77 }]}>
          <PersonAvatar testID={`${kind}Avatar`} name={person.name} picture={person.avatar} />
          <View
            testID="detailWrapper"
            style={[contactItemStyles.details, isTablet && contactItemStyles.sideBySide]}
          >
            {children}
          </View>
        </View>
      </Pressable>
      {showDivider && <Divider />}
    </>
  );
}

const contactItemStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 16 },
  details: { flex: 1, minWidth: 0 },
  sideBySide: { flexDirection: 'row', gap: 16 },
  text: { alignItems: 'flex-start' },
  half: { flex: 1, minWidth: 0 },
});
