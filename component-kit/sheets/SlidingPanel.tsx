/*
 * Shows a panel at the lower edge, either within the page or in an overlay with a backdrop. The
 * parent owns `open`: a tap on the backdrop, a request of the overlay or a long drag only calls
 * `onClose`. When `open` turns false, the panel slides out first and is removed from the tree
 * afterwards.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  type DimensionValue,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { nativeDriver } from '../layout/nativeDriver';
import { Overlay } from '../overlay/Overlay';
import { useInsets } from '../overlay/useInsets';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { useDrag } from './useDrag';

interface SlidingPanelProps extends ElementNames {
  open: boolean;
  /**
   * Without it, a long drag just springs back.
   */
  onClose?: () => void;
  /** Shows the panel as a part of the page, which can still be touched around it. */
  inPage?: boolean;
  initialHeight?: DimensionValue;
  maxHeight?: DimensionValue;
  header: ReactNode;
  children?: ReactNode;
}

/** Points. A panel that is dragged down further asks to close. */
const closingDistance = 80;

/** Slides in from the lower edge and out again. The driver can drag it down by its header. */
export function SlidingPanel({
  open,
  onClose,
  inPage = false,
  initialHeight,
  maxHeight = '90%',
  header,
  children,
  ...names
}: SlidingPanelProps) {
  const theme = useTheme();
  const styles = theme.AnimatedBottomSheet;
  const insets = useInsets();
  const { isShown, offset, slideTo } = useSlide(open);
  const dragHandlers = useDrag('dy', {
    // Dragging up does not lift the panel off the edge: -30 gives 0, while 50 gives 50.
    onMove: (distance) => offset.setValue(Math.max(0, distance)),
    onRelease: (distance) => {
      // Springs back before asking, so the panel is in place if the parent keeps it open. If the
      // parent closes it, the slide out takes over.
      slideTo(0);
      if (distance > closingDistance) onClose?.();
    },
    onCancel: () => slideTo(0),
  });
  // Must stay below the hooks, which have to run in every render.
  if (!isShown) return null;

  const panel = (
    <Animated.View
      {...elementNames(names)}
      style={[
        ownStyles.panel,
        { minHeight: initialHeight, maxHeight },
        { transform: [{ translateY: offset }] },
      ]}
    >
      <View {...dragHandlers} style={[styles.header(theme), ownStyles.header]}>
        <View style={styles.panelHandle(theme)} />
        {header}
      </View>
      <View style={[styles.panel(theme), ownStyles.body, !inPage && { paddingBottom: insets.bottom }]}>
        {children}
      </View>
    </Animated.View>
  );

  if (inPage) return <View style={ownStyles.page}>{panel}</View>;
  return (
    <Overlay onRequestClose={() => onClose?.()}>
      <View style={styles.pageBackground}>
        <Pressable
          testID="animatedBottomSheetBackdrop"
          accessible={false}
          tabIndex={-1}
          onPress={() => onClose?.()}
          style={[StyleSheet.absoluteFill, { backgroundColor: theme.colors.palette.background.backdrop }]}
        />
        {panel}
      </View>
    </Overlay>
  );
}

function useSlide(open: boolean) {
  const { height } = useWindowDimensions();
  const [isShown, setIsShown] = useState(open);
  // Set during rendering, so an opened panel is mounted before the effect slides it in.
  if (open && !isShown) setIsShown(true);
  // Starts one window height down, out of view.
  const offset = useRef(new Animated.Value(height)).current;

  const slideTo = (toValue: number, onEnd?: () => void) =>
    Animated.timing(offset, { toValue, duration: 200, useNativeDriver: nativeDriver }).start(
      ({ finished }) => finished && onEnd?.(),
    );
  const follow = useEffectEvent((wish: boolean) =>
    wish ? slideTo(0) : slideTo(height, () => setIsShown(false)),
  );
  useEffect(() => follow(open), [open]);

  return { isShown, offset, slideTo };
}

/**
 * `body` follows the theme's panel style in the array, so its `height` wins.
 */
const ownStyles = StyleSheet.create({
  page: { ...StyleSheet.absoluteFill, zIndex: 10, pointerEvents: 'box-none' },
  panel: { position: 'absolute', bottom: 0, width: '100%' },
  header: { paddingTop: 8 },
  // As high as its content, if the panel has the space.
  body: { height: 'auto', flexGrow: 1, flexShrink: 1 },
});
