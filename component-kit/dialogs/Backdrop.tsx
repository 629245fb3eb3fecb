/*
 * Shows content over the screen while `open` is truthy, on a coloured area that reports presses.
 * Closed means unmounted: the inner component with its hooks and its animation exists only while
 * open, so each opening starts afresh. A press or a close request hides nothing here; both go to
 * the caller's callbacks, and it is the caller who changes `open`.
 */
import { useEffect, useRef } from 'react';
import { Animated, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { AboveKeyboard } from '../overlay/AboveKeyboard';
import { Overlay } from '../overlay/Overlay';
import { useInsets } from '../overlay/useInsets';
import { useTheme } from '../themes/useTheme';
import type { BackdropProps } from '../types/BackdropProps';
import { elementNames } from '../utils/elementNames';

export function Backdrop({ open, ...props }: BackdropProps) {
  return open ? <OpenBackdrop {...props} /> : null;
}

/**
 * `isVisible` is taken out here so that it does not reach `elementNames` with the remaining
 * properties.
 */
function OpenBackdrop({
  onBackdropPress,
  onRequestClose,
  animationType,
  fullScreen,
  backdropStyle,
  isVisible: _,
  children,
  ...names
}: Omit<BackdropProps, 'open'>) {
  const { palette } = useTheme().colors;
  const translateY = useRise(animationType === 'slide');
  const { top, bottom } = useInsets();
  // A sheet at the lower edge also fills the area behind the gesture bar, but keeps its content above it.
  const room = !fullScreen && { marginTop: top, paddingBottom: bottom };
  // The Pressable comes before the content, so the content lies on top of it and takes the touches
  // that hit the box.
  return (
    <Overlay onRequestClose={onRequestClose}>
      <AboveKeyboard style={styles.screen}>
        <Pressable
          testID="backdrop"
          accessible={false}
          tabIndex={-1}
          onPress={onBackdropPress}
          style={[StyleSheet.absoluteFill, { backgroundColor: palette.background.backdrop }]}
        />
        <Animated.View style={[styles.content, room, { transform: [{ translateY }] }]}>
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
        </Animated.View>
      </AboveKeyboard>
    </Overlay>
  );
}

/** Moves the content up from below the screen when it opens. */
function useRise(rises: boolean) {
  const { height } = useWindowDimensions();
  // The ref keeps one animated value for all renders, and `height` counts only in the first. In a
  // window 800 high, a sliding box goes from 800 to 0 in 200 ms; otherwise the value starts at 0
  // and the box is in place at once.
  const translateY = useRef(new Animated.Value(rises ? height : 0)).current;
  useEffect(() => {
    const rise = Animated.timing(translateY, { toValue: 0, duration: 200, useNativeDriver: false });
    rise.start();
    // Ends a rise that is still running when the backdrop is unmounted.
    return () => rise.stop();
  }, [translateY]);
  return translateY;
}

/**
 * `box-none` lets touches beside the box pass through the full-size wrapper to the Pressable
 * behind it.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  fullScreen: { width: '100%', height: '100%' },
});
