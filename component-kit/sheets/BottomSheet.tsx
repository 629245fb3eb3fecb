/*
 * Shows a list of rows in a layer that slides in from the bottom, with an optional title above and
 * two optional buttons below. A press on a row either runs that row's `onPress` or, in a
 * suggestion request, stores the row in state. The buttons then pass the stored row to the caller
 * with `remember` false or true. Nothing here changes `open`, so the caller has to do that after a
 * press or a request to close.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Button } from '../basics/Button';
import { Divider } from '../basics/Divider';
import { Typography } from '../basics/Typography';
import { Backdrop } from '../dialogs/Backdrop';
import { useTranslate } from '../i18n/TranslateContext';
import { fittingText } from '../layout/fittingText';
import { MenuItem } from '../layout/MenuItem';
import { useInsets } from '../overlay/useInsets';
import { useTheme } from '../themes/useTheme';
import type { BackdropProps } from '../types/BackdropProps';
import { copyElement } from '../utils/copyElement';

export interface BottomSheetItem {
  title: string;
  /** Not called with `isSuggestionRequest`. */
  onPress?: () => void;
  /**
   * Drawn through `copyElement`, which is handed the theme's colour for an enabled or disabled row
   * and the icon style.
   */
  icon?: ReactNode;
  disabled?: boolean;
}

/**
 * `backdropStyle` is left out because the sheet builds it from its own styles. Use
 * `containerStyle` to change it.
 */
export interface BottomSheetProps<Item extends BottomSheetItem = BottomSheetItem>
  extends Omit<BackdropProps, 'open' | 'children' | 'backdropStyle'> {
  open: boolean;
  menuItemList: readonly Item[];
  /** Called for a touch outside, the back key and Escape. The caller has to close the sheet. */
  onClose: () => void;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  /**
   * Picks the disabled look for the title only. Rows use their own `disabled`.
   */
  disabledText?: boolean;
  rounded?: boolean;
  /**
   * Applied last, so a `paddingBottom` in it replaces the space kept for the bottom inset.
   */
  containerStyle?: StyleProp<ViewStyle>;
  /** A press only selects a row. */
  isSuggestionRequest?: boolean;
  /**
   * Independent of `isSuggestionRequest`. Without that flag no row is ever selected, and both
   * buttons report the empty text.
   */
  showJustOnceAlwaysButtons?: boolean;
  /** Called with the selected row or an empty text, and whether the choice should be remembered. */
  onButtonPress?: (selected: Item | '', remember: boolean) => void;
}

/**
 * The remaining props are spread onto the backdrop after the closing handlers and `animationType`,
 * so one of the same name from the caller wins.
 */
export function BottomSheet<Item extends BottomSheetItem>({
  open,
  menuItemList,
  onClose,
  title,
  titleStyle,
  disabledText = true,
  rounded = false,
  containerStyle,
  isSuggestionRequest = false,
  showJustOnceAlwaysButtons = false,
  onButtonPress,
  ...backdropProps
}: BottomSheetProps<Item>) {
  const theme = useTheme();
  const styles = theme.BottomSheet;
  const t = useTranslate();
  const { bottom } = useInsets();
  // Holds the row object itself and is not reset when `open` changes. If the caller passes a new
  // list, a row with the same title is still highlighted, but the buttons report the object that
  // was pressed.
  const [selected, setSelected] = useState<Item | ''>('');

  return (
    <Backdrop
      open={open}
      onBackdropPress={() => onClose()}
      onRequestClose={() => onClose()}
      animationType="slide"
      {...backdropProps}
      backdropStyle={[
        ownStyles.sheet,
        styles.containerStyle(rounded),
        { paddingBottom: bottom },
        containerStyle,
      ]}
    >
      <ScrollView style={ownStyles.rows}>
        {title && (
          <MenuItem key="bottomsheet-menuitem-title" disabled pressableStyle={styles.menuItem}>
            <Typography
              variant="body1"
              style={[fittingText.inRow, styles.titleStyle(theme, disabledText), titleStyle]}
            >
              {title}
            </Typography>
          </MenuItem>
        )}
        {menuItemList.map((item, position) => {
          // Rows are keyed by position since titles may repeat. With two rows called "Routes", a
          // press on either highlights both, yet the buttons report the one pressed.
          const { title: text, icon, onPress, disabled = false } = item;
          return (
            <MenuItem
              key={position}
              testID={`bottomSheet${position}`}
              disabled={disabled}
              pressableStyle={styles.menuItem}
              containerStyle={selected && selected.title === text && styles.menuItemSelected(theme)}
              onPress={() => (isSuggestionRequest ? setSelected(item) : onPress?.())}
            >
              {copyElement(icon, { color: styles.iconColor(theme, disabled), style: styles.iconStyle })}
              <Typography variant="body1" style={[fittingText.inRow, styles.titleStyle(theme, disabled)]}>
                {text}
              </Typography>
            </MenuItem>
          );
        })}
      </ScrollView>
      {showJustOnceAlwaysButtons && (
        <>
          <Divider style={styles.dividerStyle} />
          <View style={styles.buttonsContainer}>
            <View style={styles.buttonView}>
              <Button variant="text" onPress={() => onButtonPress?.(selected, false)}>
                {t('component_lib.bottomSheet.button.justOnce', 'Just once')}
              </Button>
            </View>
            <Divider style={styles.buttonsDivider} />
            <View style={styles.buttonView}>
              <Button variant="text" onPress={() => onButtonPress?.(selected, true)}>
                {t('component_lib.bottomSheet.button.always', 'Always')}
              </Button>
            </View>
          </View>
        </>
      )}
    </Backdrop>
  );
}

/**
 * `flexGrow: 0` keeps a short list at its own height, and `flexShrink: 1` makes the rows give way
 * first, so that the buttons below a long list stay in view.
 */
const ownStyles = StyleSheet.create({
  // A list that is longer than the screen scrolls.
  sheet: { maxHeight: '100%' },
  rows: { flexGrow: 0, flexShrink: 1 },
});
