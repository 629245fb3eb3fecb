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
  // Runs at every drawing: a caller that still wants the sheet brings it up again after the driver closed it.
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
  // The glyph of 15 points lies 27 below the top and 29 beside the edge, in the middle of what can be touched.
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
