/*
 * Shows content in an `Overlay` above a dimmed layer that reports taps beside the content. The
 * content is mounted only while `open` is true, so closing also discards the state of the
 * children.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { Overlay } from '../overlay/Overlay';
import { useTheme } from '../themes/useTheme';
import type { BackdropProps } from '../types/BackdropProps';
import { elementNames } from '../utils/elementNames';

/**
 * Takes `open` out, so that it does not end up among the `names` of the inner component.
 */
export function Backdrop({ open, ...props }: BackdropProps) {
  return open ? <OpenBackdrop {...props} /> : null;
}

function OpenBackdrop({
  onBackdropPress,
  onRequestClose,
  fullScreen,
  backdropStyle,
  children,
  ...names
}: Omit<BackdropProps, 'open'>) {
  const { palette } = useTheme().colors;
  // The pressable layer is drawn first and lies behind the panel as a sibling, so a tap on the
  // panel does not count as a tap on the backdrop. It is kept out of the tab order and is no
  // accessibility element. `backdropStyle` comes last and can override the full-screen size.
  return (
    <Overlay onRequestClose={onRequestClose}>
      <View style={styles.screen}>
        <Pressable
          testID="backdrop"
          accessible={false}
          tabIndex={-1}
          onPress={onBackdropPress}
          style={[StyleSheet.absoluteFill, { backgroundColor: palette.background.backdrop }]}
        />
        <View
          {...elementNames(names)}
          style={[
            { backgroundColor: palette.background.paper },
            fullScreen && styles.fullScreen,
            backdropStyle,
          ]}
        >
          {children}
        </View>
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  fullScreen: { width: '100%', height: '100%' },
});
