import { Divider } from 'component-kit/basics/Divider';
import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { Radio } from 'component-kit/inputs/Radio';
import { Switch, type SwitchProps } from 'component-kit/inputs/Switch';
import { ListItem } from 'component-kit/lists/ListItem';
import { ListItemChevron } from 'component-kit/lists/ListItemChevron';
import { Overlay } from 'component-kit/overlay/Overlay';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { IncomingChatSnackbar } from '@/chat/screens/IncomingChatSnackbar';
import { HeaderBarHandler, type HeaderBarHandlerProps } from '@/core/pages/HeaderBarHandler';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';

/** A page of the settings, under the header bar of the main screen. */
export function SettingPage({
  children,
  isNested = true,
  ...header
}: HeaderBarHandlerProps & { children: ReactNode }) {
  const { paper } = useTheme().colors.palette.background;
  return (
    <View style={[settingStyles.fill, { backgroundColor: paper }]}>
      <HeaderBarHandler isNested={isNested} {...header} />
      <Divider />
      {children}
    </View>
  );
}

interface CoveringPageProps {
  title: string;
  description?: string;
  closeIcon: 'close' | 'arrow-back';
  onClose: () => void;
  children: ReactNode;
}

/** A page that covers the main screen, with a header of its own. */
export function CoveringPage({ title, description, closeIcon, onClose, children }: CoveringPageProps) {
  return (
    <Overlay onRequestClose={onClose}>
      <SafeAreaContainer>
        <View style={styles.header}>
          <IconButton testID="closeSetting" color="outlined" onPress={onClose}>
            <Icon>{closeIcon}</Icon>
          </IconButton>
          <View style={styles.texts}>
            <Typography variant="h6">{title}</Typography>
          </View>
        </View>
        {description && <Hint text={description} />}
        {children}
        <IncomingChatSnackbar isNestedPage disableModal={onClose} />
      </SafeAreaContainer>
    </Overlay>
  );
}

export function Hint({ text }: { text: string }) {
  const { secondary } = useTheme().colors.tokens.text;
  return (
    <View style={styles.hint}>
      <Typography variant="body2" style={{ color: secondary }}>
        {text}
      </Typography>
    </View>
  );
}

export interface SettingRowProps {
  title: string;
  value?: string;
  onPress?: () => void;
  showChevron?: boolean;
  checked?: boolean;
  testID?: string;
  /** Shown at the end of the row. */
  children?: ReactNode;
}

export function SettingRow({
  title,
  value,
  onPress,
  showChevron,
  checked,
  testID,
  children,
}: SettingRowProps) {
  const { secondary } = useTheme().colors.tokens.text;
  return (
    <ListItem testID={testID} checked={checked} onPress={onPress}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Typography>{title}</Typography>
          {value ? (
            <Typography variant="body2" style={[styles.value, { color: secondary }]}>
              {value}
            </Typography>
          ) : null}
        </View>
        {children}
        {showChevron && <ListItemChevron style={styles.chevron} />}
      </View>
    </ListItem>
  );
}

export function SwitchRow({ title, hint, ...control }: { title: string; hint?: string } & SwitchProps) {
  return (
    <SettingRow title={title} value={hint}>
      <Switch accessibilityLabel={title} {...control} />
    </SettingRow>
  );
}

export function ChoiceRow({ checked, ...row }: SettingRowProps & { checked: boolean }) {
  return (
    <SettingRow {...row} checked={checked}>
      <Radio size="small" checked={checked} />
    </SettingRow>
  );
}

export const settingStyles = StyleSheet.create({
  fill: { flex: 1 },
  inset: { marginHorizontal: 16 },
  snackbar: { bottom: 0 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 12, padding: 16 },
});

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  hint: { alignItems: 'flex-start', paddingHorizontal: 16, paddingBottom: 12 },
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 56,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  // Aligned to the start of the row, whatever the writing direction of a name.
  texts: { flex: 1, alignItems: 'flex-start' },
  value: { maxWidth: '100%' },
  chevron: { marginEnd: 0 },
});
