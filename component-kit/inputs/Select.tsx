/*
 * Shows a button with the current choice and lets the driver pick another, from a menu at the
 * button on a phone or from a dialog on a tablet. Both get the same `options`, whose press handler
 * reports to `onChange` and then closes. The choice itself stays with the caller, who passes it
 * back as `value`, while the open state lives here and follows `open` when that changes.
 */
import { Children, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../basics/Button';
import { Divider } from '../basics/Divider';
import { Menu } from '../basics/Menu';
import { Dialog } from '../dialogs/Dialog';
import { DialogTitle } from '../dialogs/DialogTitle';
import { useTranslate } from '../i18n/TranslateContext';
import { Icon } from '../icons/Icon';
import { fromLineStart } from '../layout/isRightToLeft';
import { useTheme } from '../themes/useTheme';
import type { OptionPressEvent } from '../types/OptionPressEvent';
import type { SelectProps } from '../types/SelectProps';
import { copyElement } from '../utils/copyElement';
import { ErrorRow } from './ErrorRow';

export function Select({
  value,
  placeHolder,
  onChange,
  open = false,
  onOpen,
  onClose,
  placement = 'bottom',
  device = 'phone',
  error,
  containerStyle,
  testID,
  accessibilityLabel,
  children,
}: SelectProps) {
  const theme = useTheme();
  const { Select: styles, colors } = theme;
  const [isOpen, setOpen] = useState(open);
  const [lastOpen, setLastOpen] = useState(open);
  // Setting state while rendering makes React render again at once, before anything is shown.
  // Comparing with the last `open` instead of `isOpen` lets the driver close a list whose caller
  // still passes true. Without `setLastOpen` the condition would stay true and the renders would
  // not end.
  if (open !== lastOpen) {
    setLastOpen(open);
    setOpen(open);
  }
  const close = () => setOpen(false);

  // The space keeps a text in the button when there is nothing to show. It is trimmed away for the
  // accessibility label, which is then left out.
  const title = value || placeHolder || ' ';
  const options = Children.toArray(children).map((option, index) =>
    copyElement(option, {
      key: index,
      // The event goes on unchanged, with the chosen value in `target.value`.
      onPress: (event: OptionPressEvent) => {
        onChange?.(event);
        close();
      },
    }),
  );

  // Raised twice, since `zIndex` works among siblings: the outer view has to cover what follows on
  // the page, the inner one the error row below the button.
  return (
    <View testID={testID} style={[styles.containerStyle, isOpen && ownStyles.raised, containerStyle]}>
      <View style={isOpen && ownStyles.raised}>
        <Button
          testID="selectButton"
          accessibilityLabel={accessibilityLabel ?? (title.trim() || undefined)}
          variant="outlined"
          onPress={() => setOpen(!isOpen)}
          endIcon={<Icon color={colors.palette.primary.main}>keyboard-arrow-down</Icon>}
          containerStyle={styles.buttonContainerStyle(theme)}
          titleStyle={[styles.buttonTitleStyle(theme, value), ownStyles.title, fromLineStart()]}
          style={[styles.buttonStyle(theme, isOpen, Boolean(error)), ownStyles.button]}
        >
          {title}
        </Button>
        {device === 'phone' && (
          <View style={[ownStyles.menuSide, placement === 'top' ? ownStyles.above : ownStyles.below]}>
            <Menu
              open={isOpen}
              onOpen={onOpen}
              onClose={onClose}
              containerStyle={[styles.menuContainerStyle, styles.menuContainerPlacementStyle[placement]]}
            >
              {options}
            </Menu>
          </View>
        )}
      </View>
      {error ? (
        <ErrorRow
          text={error}
          color={styles.errorStyle(theme).color}
          iconSize="small"
          style={styles.errorContainerStyle}
          textStyle={styles.errorStyle(theme)}
        />
      ) : null}
      {device === 'tablet' && isOpen && <OptionsDialog onClose={close}>{options}</OptionsDialog>}
    </View>
  );
}

/**
 * Mounted only while the select is open, hence the constant `open`. Its `onClose` is the internal
 * `close`, not the caller's: `onOpen` and `onClose` of the select go to the phone's menu alone.
 */
function OptionsDialog({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const t = useTranslate();
  const { Select: styles } = useTheme();
  return (
    <Dialog open onBackdropPress={onClose} containerStyle={styles.dialogStyle}>
      <DialogTitle
        placement="left"
        title={t('component_lib.select.dialogTitle', 'Select option from below')}
        onClose={onClose}
      />
      <Divider />
      {children}
    </Dialog>
  );
}

/**
 * If a title wraps and the button grows to 64 points, `below` puts the 44 points of `menuSide` at
 * 20 to 64, so the list still starts from the lower edge. With 'box-none' the presses there reach
 * the button.
 */
const ownStyles = StyleSheet.create({
  // Otherwise the next elements of the page would cover the open list.
  raised: { zIndex: 10 },
  // A long title wraps.
  button: { height: 'auto', minHeight: 44 },
  title: { flex: 1, textAlign: 'auto' },
  /** As high as a button with one line. The list opens from this edge of the button. */
  menuSide: { position: 'absolute', left: 0, right: 0, height: 44, pointerEvents: 'box-none' },
  above: { top: 0 },
  below: { bottom: 0 },
});
