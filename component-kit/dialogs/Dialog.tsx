import { ScrollView, StyleSheet } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { DialogProps } from '../types/DialogProps';
import { Backdrop } from './Backdrop';

/** A box over the screen. It does not close itself: the caller sets `open` to false or stops rendering it. */
export function Dialog({
  open = true,
  onBackdropPress,
  onRequestClose = onBackdropPress,
  containerStyle,
  children,
  ...props
}: DialogProps) {
  const { Dialog: styles } = useTheme();
  return (
    <Backdrop
      {...props}
      open={open}
      onBackdropPress={onBackdropPress}
      onRequestClose={onRequestClose}
      backdropStyle={[ownStyles.box, styles.containerStyle, containerStyle]}
    >
      <ScrollView keyboardShouldPersistTaps="handled" style={ownStyles.content}>
        {children}
      </ScrollView>
    </Backdrop>
  );
}

const ownStyles = StyleSheet.create({
  // A large text size or a keyboard can leave little space.
  box: { maxHeight: '100%' },
  content: { flexGrow: 0, flexShrink: 1 },
});
