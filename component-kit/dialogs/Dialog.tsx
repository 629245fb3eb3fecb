import { useTheme } from '../themes/useTheme';
import type { DialogProps } from '../types/DialogProps';
import { Backdrop } from './Backdrop';

/** A box over the screen. It never closes itself: the caller sets `open` to false or stops drawing it. */
export function Dialog({
  open = true,
  onBackdropPress,
  onRequestClose = onBackdropPress,
  containerStyle,
  ...props
}: DialogProps) {
  const { Dialog: styles } = useTheme();
  return (
    <Backdrop
      {...props}
      open={open}
      onBackdropPress={onBackdropPress}
      onRequestClose={onRequestClose}
      backdropStyle={[{ maxHeight: '100%' }, styles.containerStyle, containerStyle]}
    />
  );
}
