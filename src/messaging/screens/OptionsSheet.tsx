import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { Icon } from 'component-kit/icons/Icon';
import { MenuItem } from 'component-kit/layout/MenuItem';
import { BottomSheet } from 'component-kit/sheets/BottomSheet';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet } from 'react-native';
import { useIsTablet } from '@/core/store/selectors';

interface Option {
  title: string;
  icon: string;
  iconType?: 'icomoon';
  disabled?: boolean;
  onPress: () => void;
}

interface OptionsSheetProps {
  /** Shown only on a tablet. */
  title: string;
  /** An option that is false is left out. */
  options: readonly (Option | false)[];
  /** Called when the sheet closes, also before the chosen option runs. */
  onClose: () => void;
}

/** A list of options: a sheet from below on a phone, a dialog on a tablet. */
export function OptionsSheet({ title, options, onClose }: OptionsSheetProps) {
  const { text } = useTheme().colors.palette;
  const isTablet = useIsTablet();
  const rows = options
    .filter((option) => option !== false)
    .map(({ icon, iconType, onPress, ...row }) => ({
      ...row,
      icon: (
        <Icon type={iconType} color={row.disabled ? text.disabled : text.secondary}>
          {icon}
        </Icon>
      ),
      onPress: () => {
        onClose();
        onPress();
      },
    }));

  if (!isTablet) return <BottomSheet open rounded menuItemList={rows} onClose={onClose} />;
  return (
    <Dialog onBackdropPress={onClose} containerStyle={styles.dialog}>
      <DialogTitle title={title} onClose={onClose} />
      <Divider />
      {rows.map(({ title: words, icon, disabled, onPress }) => (
        <MenuItem key={words} disabled={disabled} onPress={onPress} pressableStyle={styles.row}>
          {icon}
          <Typography
            variant="body1"
            style={[styles.words, { color: disabled ? text.disabled : text.primary }]}
          >
            {words}
          </Typography>
        </MenuItem>
      ))}
    </Dialog>
  );
}

const styles = StyleSheet.create({
  dialog: { maxWidth: 480, paddingBottom: 16 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-start',
    paddingStart: 20,
    gap: 12,
  },
  words: { flexShrink: 1 },
});
