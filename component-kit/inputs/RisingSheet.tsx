/*
 * Wraps a backdrop that slides up and holds its own open state. The owner raises and lowers it
 * through the ref, while a press outside or a close request lowers it from within. All these ways
 * change `isUp`, and one effect turns the change into `onClose`.
 */
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Backdrop } from '../dialogs/Backdrop';
import type { ElementNames } from '../utils/elementNames';

export interface RisingSheetHandle {
  setVisible: (isVisible: boolean) => void;
}

interface RisingSheetProps extends ElementNames {
  ref?: Ref<RisingSheetHandle>;
  /** Called each time that the sheet has closed, for whatever reason. */
  onClose?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A sheet at the lower edge of the screen that closes itself when the driver presses outside it. */
export function RisingSheet({ ref, onClose, containerStyle, children, ...names }: RisingSheetProps) {
  const [isUp, setUp] = useState(false);
  // The state that the effect has last handled. It starts as false, like `isUp`, so mounting a
  // closed sheet does not call `onClose`.
  const wasUp = useRef(false);
  useImperativeHandle(ref, () => ({ setVisible: setUp }), []);

  useEffect(() => {
    // The effect also runs when the caller passes a new `onClose` function, as `DropdownSheet`
    // does on each render. Without this check, a closed sheet would report its closing again each
    // time.
    if (isUp === wasUp.current) return;
    wasUp.current = isUp;
    if (!isUp) onClose?.();
  }, [isUp, onClose]);

  const close = () => setUp(false);
  return (
    <Backdrop
      {...names}
      open={isUp}
      animationType="slide"
      onBackdropPress={close}
      onRequestClose={close}
      backdropStyle={[styles.container, containerStyle]}
    >
      <View style={styles.handle} />
      <ScrollView style={styles.content}>{children}</ScrollView>
    </Backdrop>
  );
}

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    maxHeight: '100%',
    alignItems: 'center',
    backgroundColor: 'white',
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
  },
  handle: {
    width: 45,
    height: 6,
    marginTop: 10,
    marginBottom: 5,
    borderRadius: 100,
    backgroundColor: '#f0f0f0',
  },
  content: { alignSelf: 'stretch', flexGrow: 0, flexShrink: 1 },
});
