import { type ReactNode, useEffect, useRef } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icons } from '../icons/Icons';
import { KitGlyph } from '../icons/KitGlyph';
import { Colors } from '../indicators/Colors';
import type { ColorMode } from '../timers/TimerProps';
import type { ElementNames } from '../utils/elementNames';
import { RisingSheet, type RisingSheetHandle } from './RisingSheet';

export interface DropdownSheetProps extends ElementNames {
  isVisible?: boolean;
  onClose?: () => void;
  hideCancel?: boolean;
  colorMode?: ColorMode;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function DropdownSheet({
  isVisible = true,
  onClose,
  hideCancel = false,
  colorMode = 'lightMode',
  style,
  children,
  ...names
}: DropdownSheetProps) {
  const colors = Colors[colorMode];
  const sheet = useRef<RisingSheetHandle>(null);
  // Without dependencies, so that the sheet opens again when the driver has closed it but the caller still has
  // `isVisible` set.
  useEffect(() => sheet.current?.setVisible(isVisible));

  return (
    <RisingSheet
      {...names}
      ref={sheet}
      onClose={() => onClose?.()}
      containerStyle={[{ backgroundColor: colors.dropdown_sheet_background }, style]}
    >
      <View style={styles.content}>
        {!hideCancel && (
          <Pressable
            testID="dropdownSheetCloseButton"
            accessibilityLabel="dropdownSheetCloseButton"
            role="button"
            onPress={() => sheet.current?.setVisible(false)}
            style={styles.close}
          >
            <KitGlyph letter={Icons.close} size={15} color={colors.dropdown_sheet_close_icon} />
          </Pressable>
        )}
        {children}
      </View>
    </RisingSheet>
  );
}

const styles = StyleSheet.create({
  content: { marginBottom: 50 },
  // The icon of 15 points is 27 points below the top and 29 from the edge, in the middle of the touch area.
  close: {
    alignSelf: 'flex-end',
    width: 45,
    height: 45,
    marginTop: 12,
    marginEnd: 14,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
